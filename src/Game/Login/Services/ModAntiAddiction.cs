namespace GameClient;

public class ModAntiAddiction : ClientModule;
