/// <summary>Completions of requests for callers who have nothing to do after a failure, of which the player has been told.</summary>
public static class Completion
{
    public static Action<bool> OnSuccess(Action then) => success =>
    {
        if (success) then();
    };

    public static Action<bool, T?> OnSuccess<T>(Action<T> then) where T : class => (success, value) =>
    {
        if (success && value is not null) then(value);
    };
}
