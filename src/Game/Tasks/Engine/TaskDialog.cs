/*
 * Holds one static flag, shared by all callers, initially false.
 */
namespace GameUI;

public static class TaskDialog
{
    public static bool IsEnterFromAdv { get; set; }
}
