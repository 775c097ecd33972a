namespace Eightfold;

/// <summary>Covers the screen until a request is answered, or for ten seconds.</summary>
public sealed class ModuleUIWaiting : ModuleNonAnimatorPanel
{
    private const float UntilSpinner = 1;
    private const float Longest = 10;

    private Action? _success;
    private Action? _failed;

    [FromTemplate]
    private SceneObject WaitingObject { get; set; } = null!;

    /// <summary>Has something fetched first, and goes on when it has come.</summary>
    /// <param name="request">Gets what the answer is to be given to.</param>
    public static void WaitFor(Action<Action<AbstractLogicCode>> request, Action then)
    {
        if (MainMenuCanvas.Open<ModuleUIWaiting>(MainMenuPanelType.Waiting) is not { } waiting) return;
        waiting.SetCallback(then, actionFailed: null);
        request(answer =>
        {
            // Who went back meanwhile, or waits for something else by now, isn't led there.
            if (waiting._success == then) waiting.OnCallBack(answer);
        });
    }

    public void SetCallback(Action? actionSuccess, Action? actionFailed) => (_success, _failed) = (actionSuccess, actionFailed);

    /// <summary>To be given to the request as its callback.</summary>
    public void OnCallBack(AbstractLogicCode answer)
    {
        // An answer that comes when nobody waits any more concerns nobody.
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
