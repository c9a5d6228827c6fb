namespace GameClient;

public enum TaskMode { NormalTask = 1, DailyTask, ActivityTask, ActivityDailyTask, CarnivalTask, AchieveTask, MazeTower = 8 }
