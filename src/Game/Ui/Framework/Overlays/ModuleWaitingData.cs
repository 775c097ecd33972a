namespace Eightfold;

/// <summary>Loading indicator inside a panel: a spinner, or an error message with a retry button.</summary>
public sealed class ModuleWaitingData : SceneComponent
{
    private const float UntilSpinner = 1;
    private const float Longest = 10;

    private Action<Action<AbstractLogicCode>>? _request;

    [FromTemplate] private SceneObject WaitingObject { get; set; } = null!;
    [FromTemplate] private Text NoticeText { get; set; } = null!;
    [FromTemplate] private SceneObject TryAgain { get; set; } = null!;

    /// <param name="request">Sends the request, and passes the response to the given callback.</param>
    public void ShowAndCall(Action<Action<AbstractLogicCode>> request)
    {
        _request = request;
        Call(isSeen: false);
    }

    public void TryAgainOnClick() => Call(isSeen: true);

    private void Call(bool isSeen)
    {
        Object.ActiveSelf = true;
        StopRoutines();
        Show(isWaiting: isSeen);
        // A fast response needs no spinner.
        if (!isSeen) After(Wait.RealSeconds(UntilSpinner), () => Show(isWaiting: true));
        After(Wait.RealSeconds(Longest), () => Show(isWaiting: false, "sorry_and_try_late".Localize()));
        var request = _request!;
        request(answer =>
        {
            // In the meantime, the panel may have been destroyed or have sent another request.
            if (this != null && request == _request) OnCallBack(answer);
        });
    }

    private void OnCallBack(AbstractLogicCode answer)
    {
        StopRoutines();
        if (answer.IsSuccess) Object.ActiveSelf = false;
        else Show(isWaiting: false, answer.LogicCode.Localize());
    }

    /// <param name="trouble">Error message; empty for none.</param>
    private void Show(bool isWaiting, string trouble = "")
    {
        WaitingObject.ActiveSelf = isWaiting;
        NoticeText.Content = trouble;
        TryAgain.ActiveSelf = trouble.Length > 0;
    }
}
