-- Game logic in scripts fills this table.
Game = {}
