-- Runs scripted sequences and counts them, so that the client knows when to hold its pop-ups back.
AppMain = {}

local alive = {}

function AppMain:GetCoroutinesCount()
    local count = 0
    for thread in pairs(alive) do
        if coroutine.status(thread) == "dead" then alive[thread] = nil else count = count + 1 end
    end
    return count
end

-- Ends a sequence where it stands.
function AppMain:Stop(thread)
    alive[thread] = nil
end

-- Lets a sequence go on to its next wait. One that fails has ended, and its error is the caller's.
function AppMain:Resume(thread)
    if not alive[thread] then return end
    local ok, problem = coroutine.resume(thread)
    if not ok then error(problem, 0) end
end

-- Runs a sequence until its first wait.
function AppMain:Start(sequence)
    local thread = coroutine.create(sequence)
    alive[thread] = true
    self:Resume(thread)
    return thread
end

-- Within a sequence: hands a function to somebody and waits until he calls it.
function AppMain:Await(begin)
    local thread, isWaiting = coroutine.running(), true
    begin(function()
        if not isWaiting then return end
        isWaiting = false
        self:Resume(thread)
    end)
    coroutine.yield()
end

-- Within a sequence: seconds of game time, at least until the next frame.
function AppMain:Wait(seconds)
    self:Await(function(goOn) import("GameClient.Client").Script:After(seconds, goOn) end)
end

function AppMain:WaitUntil(holds)
    while not holds() do self:Wait(0) end
end
