namespace Eightfold;

/// <summary>Popup in which the player writes feedback to the developers.</summary>
public sealed class ModuleUILog : AnimatorUGUIPanel
{
    private const int MaxCharacters = 500;

    [FromTemplate] private InputField DescriptionIp { get; set; } = null!;

    /// <summary>Optional address for a reply. Templates can hide it.</summary>
    [FromTemplate] private InputField Email { get; set; } = null!;

    [FromTemplate] private Button SendButton { get; set; } = null!;

    public void OnClickSend()
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ConfirmNotification);
        SendButton.Interactable = false;
        var text = Email.Value.Length > 0 ? $"{DescriptionIp.Value}\n{Email.Value}" : DescriptionIp.Value;
        World.Device.Http.Send(FeedbackIssue.Address, answer =>
        {
            // After an error, the text stays in the field to be sent again.
            AndroidUtils.ShowToast((answer.IsSuccess ? "response_feedback" : Keys.PLEASE_CHECK_CONNECTION).Localize());
            // The popup may have been destroyed by a scene change.
            if (this == null) return;
            ShowButton();
            if (!answer.IsSuccess) return;
            DescriptionIp.Value = "";
            CloseThis();
        }, FeedbackIssue.Write(text));
    }

    protected override void OnCreated()
    {
        DescriptionIp.MaxLength = MaxCharacters;
        DescriptionIp.Changed.Add(_ => ShowButton());
    }

    protected override void OnShow() => ShowButton();

    private void ShowButton() => SendButton.Interactable = !string.IsNullOrWhiteSpace(DescriptionIp.Value);
}
