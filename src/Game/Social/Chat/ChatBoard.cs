namespace GameUI;

using Engine;

public class ChatBoard : Component
{
    public static ChatBoard? instance;
}
