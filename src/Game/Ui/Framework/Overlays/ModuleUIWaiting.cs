namespace Eightfold;

/// <summary>Covers the screen until a request is answered, for at most ten seconds.</summary>
public sealed class ModuleUIWaiting : UnanimatedPanel
{
    private const float SpinnerDelaySeconds = 1;
    private const float TimeoutSeconds = 10;

    private Action? _onSuccess;
    private Action? _onFailure;

    /// <summary>Spinner, shown only during longer waits.</summary>
    [FromTemplate] private SceneObject WaitingObject { get; set; } = null!;

    /// <summary>Covers the screen during a request, and calls <paramref name="onSuccess"/> if it succeeds.</summary>
    /// <param name="sendRequest">Sends the request, and passes the response to the given callback.</param>
    public static void WaitFor(Action<Action<ResultInbound>> sendRequest, Action onSuccess)
    {
        if (MainMenuCanvas.Open<ModuleUIWaiting>(PanelType.WaitingForServer) is not { } panel) return;
        panel.SetCallbacks(onSuccess, onFailure: null);
        sendRequest(response =>
        {
            // The player may have gone back in the meantime, or may be waiting for another request.
            if (panel._onSuccess == onSuccess) panel.OnResponse(response);
        });
    }

    public void SetCallbacks(Action? onSuccess, Action? onFailure) => (_onSuccess, _onFailure) = (onSuccess, onFailure);

    /// <summary>Closes the panel, then calls the callback for success or failure.</summary>
    public void OnResponse(ResultInbound response)
    {
        // Both callbacks are null if the panel was closed in the meantime.
        var action = response.IsSuccess ? _onSuccess : _onFailure;
        CloseThis();
        action?.Invoke();
    }

    protected override void OnShow()
    {
        StopRoutines();
        WaitingObject.ActiveSelf = false;
        After(Wait.RealSeconds(SpinnerDelaySeconds), () => WaitingObject.ActiveSelf = true);
        After(Wait.RealSeconds(TimeoutSeconds), CloseThis);
    }

    protected override void OnDeactivated() => (_onSuccess, _onFailure) = (null, null);
}
