namespace GameClient;

/// <summary>Whose a task is, which decides where it counts and how it is claimed.</summary>
public enum TaskMode { NormalTask = 1, DailyTask, ActivityTask, ActivityDailyTask, CarnivalTask, AchieveTask, MazeTower = 8 }
