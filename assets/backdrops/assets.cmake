# Large pictures behind and on windows, one pixel a unit of the interface.
draw_pictures(backdrops)
