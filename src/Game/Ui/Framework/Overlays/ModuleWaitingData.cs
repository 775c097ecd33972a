namespace Eightfold;

/// <summary>Loading indicator inside a panel: a spinner, or an error message with a retry button.</summary>
public sealed class ModuleWaitingData : SceneComponent
{
    private const float SpinnerDelaySeconds = 1;
    private const float TimeoutSeconds = 10;

    private Action<Action<ResultInbound>>? _sendRequest;

    /// <summary>Spinner.</summary>
    [FromTemplate] private SceneObject WaitingObject { get; set; } = null!;
    [FromTemplate] private Text NoticeText { get; set; } = null!;
    [FromTemplate] private SceneObject TryAgain { get; set; } = null!;

    /// <param name="sendRequest">Sends the request, and passes the response to the given callback.</param>
    public void ShowAndSend(Action<Action<ResultInbound>> sendRequest)
    {
        _sendRequest = sendRequest;
        SendRequest(showsSpinner: false);
    }

    public void TryAgainOnClick() => SendRequest(showsSpinner: true);

    private void SendRequest(bool showsSpinner)
    {
        Object.ActiveSelf = true;
        StopRoutines();
        Show(isWaiting: showsSpinner);
        // A fast response needs no spinner.
        if (!showsSpinner) After(Wait.RealSeconds(SpinnerDelaySeconds), () => Show(isWaiting: true));
        After(Wait.RealSeconds(TimeoutSeconds), () => Show(isWaiting: false, "sorry_and_try_late".Localize()));
        var sendRequest = _sendRequest!;
        sendRequest(response =>
        {
            // In the meantime, the panel may have been destroyed or have sent another request.
            if (this != null && sendRequest == _sendRequest) OnResponse(response);
        });
    }

    private void OnResponse(ResultInbound response)
    {
        StopRoutines();
        if (response.IsSuccess) Object.ActiveSelf = false;
        else Show(isWaiting: false, response.LogicCode.Localize());
    }

    /// <param name="error">Error message; empty for none.</param>
    private void Show(bool isWaiting, string error = "")
    {
        WaitingObject.ActiveSelf = isWaiting;
        NoticeText.Content = error;
        TryAgain.ActiveSelf = error.Length > 0;
    }
}
