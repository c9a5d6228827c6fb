namespace GameClient;

public class ActivityInfo;
