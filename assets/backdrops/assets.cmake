# Draws the large images on and behind windows, with one pixel per unit of the interface.
draw_pictures(backdrops)
