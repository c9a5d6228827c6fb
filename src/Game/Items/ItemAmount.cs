namespace GameClient;

public class ItemAmount;
