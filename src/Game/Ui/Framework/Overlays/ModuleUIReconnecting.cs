namespace Eightfold;

/// <summary>Covers the hub while the client reconnects, for at most ten seconds.</summary>
public sealed class ModuleUIReconnecting : ModuleNonAnimatorPanel
{
    private const float Longest = 10;

    private Action? _closed;

    /// <param name="callBack">Called when the panel closes, for any reason.</param>
    public void Show(Action? callBack)
    {
        _closed = callBack;
        StopRoutines();
        After(Wait.RealSeconds(Longest), Withdraw);
    }

    protected internal override void OnAfterClose() => Take(ref _closed)?.Invoke();
}
