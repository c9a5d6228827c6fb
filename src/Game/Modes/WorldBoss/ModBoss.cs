namespace GameClient;

public class ModBoss : ClientModule;
