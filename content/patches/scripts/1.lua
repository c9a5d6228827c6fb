-- Spring: short nicknames that the game proposes get a word of the season.
hotfix("GameClient.ModWords", "GetNextNickName", function(words)
    local name = words:GetNextNickName()
    return utf8.len(name) < 5 and "春日" .. name or name
end)
