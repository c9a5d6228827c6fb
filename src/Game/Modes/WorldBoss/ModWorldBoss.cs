namespace GameClient;

public class ModWorldBoss : ModBoss;
