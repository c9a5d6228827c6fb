/*
 * Lets callers show a chat strip; the call does nothing.
 */
namespace GameUI;

using Engine;

public class ChatButtonBoard : Component
{
    public static ChatButtonBoard? instance;

    public void Show() { }
}
