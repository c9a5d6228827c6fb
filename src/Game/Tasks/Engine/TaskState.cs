namespace GameClient;

/// <summary>In the order of a task's life. A task that waits for another goes on from <see cref="Completed"/> upwards.</summary>
public enum TaskState { Locked, Doing, Completed, Rewarded, Fail }
