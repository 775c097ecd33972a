namespace Eightfold;

/// <summary>Covers the screen until a request is answered, for at most ten seconds.</summary>
public sealed class ModuleUIWaiting : ModuleNonAnimatorPanel
{
    private const float UntilSpinner = 1;
    private const float Longest = 10;

    private Action? _success;
    private Action? _failed;

    [FromTemplate]
    private SceneObject WaitingObject { get; set; } = null!;

    /// <summary>Covers the screen during a request, and continues if it succeeds.</summary>
    /// <param name="request">Sends the request, and passes the response to the given callback.</param>
    public static void WaitFor(Action<Action<AbstractLogicCode>> request, Action then)
    {
        if (MainMenuCanvas.Open<ModuleUIWaiting>(MainMenuPanelType.Waiting) is not { } waiting) return;
        waiting.SetCallback(then, actionFailed: null);
        request(answer =>
        {
            // The player may have gone back in the meantime, or may be waiting for another request.
            if (waiting._success == then) waiting.OnCallBack(answer);
        });
    }

    public void SetCallback(Action? actionSuccess, Action? actionFailed) => (_success, _failed) = (actionSuccess, actionFailed);

    /// <summary>Called with the response.</summary>
    public void OnCallBack(AbstractLogicCode answer)
    {
        // Both callbacks are null if the panel was closed in the meantime.
        var action = answer.IsSuccess ? _success : _failed;
        Withdraw();
        action?.Invoke();
    }

    protected override void OnShow()
    {
        StopRoutines();
        WaitingObject.ActiveSelf = false;
        After(Wait.RealSeconds(UntilSpinner), () => WaitingObject.ActiveSelf = true);
        After(Wait.RealSeconds(Longest), Withdraw);
    }

    protected override void OnDeactivated() => (_success, _failed) = (null, null);
}
