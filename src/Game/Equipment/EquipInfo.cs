namespace GameClient;

public class EquipInfo;
