namespace Eightfold;

/// <summary>Inside a screen that fetches something: tells that it is on its way, or why it doesn't come and how to ask again.</summary>
public sealed class ModuleWaitingData : SceneComponent
{
    private const float UntilSpinner = 1;
    private const float Longest = 10;

    private Action<Action<AbstractLogicCode>>? _request;

    [FromTemplate] private SceneObject WaitingObject { get; set; } = null!;
    [FromTemplate] private Text NoticeText { get; set; } = null!;
    [FromTemplate] private SceneObject TryAgain { get; set; } = null!;

    /// <param name="request">Gets what the answer is to be given to.</param>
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
        // What comes at once isn't worth a sign.
        if (!isSeen) After(Wait.RealSeconds(UntilSpinner), () => Show(isWaiting: true));
        After(Wait.RealSeconds(Longest), () => Show(isWaiting: false, "sorry_and_try_late".Localize()));
        var request = _request!;
        request(answer =>
        {
            // The screen may be gone meanwhile, or wait for something else.
            if (this != null && request == _request) OnCallBack(answer);
        });
    }

    private void OnCallBack(AbstractLogicCode answer)
    {
        StopRoutines();
        if (answer.IsSuccess) Object.ActiveSelf = false;
        else Show(isWaiting: false, answer.LogicCode.Localize());
    }

    /// <param name="trouble">Empty while there is none.</param>
    private void Show(bool isWaiting, string trouble = "")
    {
        WaitingObject.ActiveSelf = isWaiting;
        NoticeText.Content = trouble;
        TryAgain.ActiveSelf = trouble.Length > 0;
    }
}
