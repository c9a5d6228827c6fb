/*
 * Passes the festival on to ShowNotOpen of its system function.
 */
namespace GameUI;

using GameClient;

/// <summary>The first days' festival.</summary>
public static class CarnivalActivityBoard
{
    public static void Show(ActivityInfo activity) => Client.Carnival.GetFunc().ShowNotOpen();
}
