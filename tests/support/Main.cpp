#include <gtest/gtest.h>

int main(int argc, char** argv) {
  // No display is needed; QT_QPA_PLATFORM=xcb shows the windows of a test.
  if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
  testing::InitGoogleTest(&argc, argv);
  QApplication application(argc, argv);
  return RUN_ALL_TESTS();
}
