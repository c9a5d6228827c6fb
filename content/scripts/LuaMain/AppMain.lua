-- Runs scripted sequences and counts them, so that the client knows when to hold its pop-ups back.
AppMain = { running = 0 }

function AppMain:GetCoroutinesCount()
    return self.running
end

-- Runs a sequence until its first wait; resume the answer to go on.
function AppMain:Start(sequence)
    self.running = self.running + 1
    local thread = coroutine.create(function()
        local ok, problem = pcall(sequence)
        self.running = self.running - 1
        if not ok then error(problem, 0) end
    end)
    coroutine.resume(thread)
    return thread
end
