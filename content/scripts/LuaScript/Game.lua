-- Game logic in scripts fills this table; it starts empty.
Game = {}
