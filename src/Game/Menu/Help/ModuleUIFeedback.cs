namespace Eightfold;

/// <summary>Popup in which the player writes feedback to the developers.</summary>
public sealed class ModuleUIFeedback : AnimatedPanel
{
    private const int MaxCharacters = 500;

    [FromTemplate] private InputField DescriptionInput { get; set; } = null!;

    /// <summary>Optional address for a reply. Templates can hide it.</summary>
    [FromTemplate] private InputField Email { get; set; } = null!;

    [FromTemplate] private Button SendButton { get; set; } = null!;

    public void OnClickSend()
    {
        SoundManager.Instance.PlaySound(SoundType.ConfirmNotification);
        SendButton.Interactable = false;
        var text = Email.Value.Length > 0 ? $"{DescriptionInput.Value}\n{Email.Value}" : DescriptionInput.Value;
        World.Device.Http.Send(FeedbackIssue.Url, answer =>
        {
            // After an error, the text stays in the field to be sent again.
            Toasts.Show((answer.IsSuccess ? "response_feedback" : TextKeys.PLEASE_CHECK_CONNECTION).Localize());
            // The popup may have been destroyed by a scene change.
            if (this == null) return;
            UpdateSendButton();
            if (!answer.IsSuccess) return;
            DescriptionInput.Value = "";
            CloseThis();
        }, FeedbackIssue.CreateContent(text));
    }

    protected override void OnCreated()
    {
        DescriptionInput.MaxLength = MaxCharacters;
        DescriptionInput.Changed.Add(_ => UpdateSendButton());
    }

    protected override void OnShow()
    {
        UpdateSendButton();
        FocusAfterInputDelay(DescriptionInput);
    }

    private void UpdateSendButton() => SendButton.Interactable = !string.IsNullOrWhiteSpace(DescriptionInput.Value);
}
