#!/bin/bash
# Draws the PNG files beside this script from source/*.svg, each at its own size and, as name@2x.png, at double size.
# Needed only after a change to a source; wants rsvg-convert (Debian: librsvg2-bin).
set -e
cd "$(dirname "$0")"
for source in source/*.svg; do
  name=$(basename "$source" .svg)
  rsvg-convert "$source" -o "$name.png"
  rsvg-convert --zoom 2 "$source" -o "$name@2x.png"
done
