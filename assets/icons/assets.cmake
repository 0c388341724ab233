# Icons: white pictures, large enough for every place; the game makes the size that it needs.
draw_pictures(icons -w 192 -h 192)
