namespace GameClient;

public class ModAd : ClientModule;
