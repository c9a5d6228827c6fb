namespace GameClient;

public class EquipInfo
{
    public int Grade { get; set; }
}
