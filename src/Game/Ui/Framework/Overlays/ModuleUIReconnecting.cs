namespace Eightfold;

/// <summary>Covers the hub while the client reconnects, for at most ten seconds.</summary>
public sealed class ModuleUIReconnecting : UnanimatedPanel
{
    private const float TimeoutSeconds = 10;

    private Action? _onClosed;

    /// <param name="onClosed">Called when the panel closes, for any reason.</param>
    public void Show(Action? onClosed)
    {
        _onClosed = onClosed;
        StopRoutines();
        After(Wait.RealSeconds(TimeoutSeconds), CloseThis);
    }

    protected internal override void OnAfterClose() => TakeCallback(ref _onClosed)?.Invoke();
}
