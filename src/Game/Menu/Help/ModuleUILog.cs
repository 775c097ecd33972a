namespace Eightfold;

/// <summary>What the player wants to tell the makers. They read it beside the accounts of their server.</summary>
public sealed class ModuleUILog : AnimatorUGUIPanel
{
    private const int MostLetters = 500;

    [FromTemplate] private InputField DescriptionIp { get; set; } = null!;

    /// <summary>Where he wants an answer; hidden where nobody asks.</summary>
    [FromTemplate] private InputField Email { get; set; } = null!;

    [FromTemplate] private Button SendButton { get; set; } = null!;

    public void OnClickSend()
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ConfirmNotification);
        SendButton.Interactable = false;
        var text = Email.Value.Length > 0 ? $"{DescriptionIp.Value}\n{Email.Value}" : DescriptionIp.Value;
        World.Device.Http.Send(FeedbackIssue.Address, answer =>
        {
            // Whatever went wrong: the text is still there to be sent again.
            AndroidUtils.ShowToast((answer.IsSuccess ? "response_feedback" : Keys.PLEASE_CHECK_CONNECTION).Localize());
            // He may be in a battle by now.
            if (this == null) return;
            ShowButton();
            if (!answer.IsSuccess) return;
            DescriptionIp.Value = "";
            Withdraw();
        }, FeedbackIssue.Write(text));
    }

    protected override void OnCreated()
    {
        DescriptionIp.MaxLength = MostLetters;
        DescriptionIp.Changed.Add(_ => ShowButton());
    }

    protected override void OnShow() => ShowButton();

    private void ShowButton() => SendButton.Interactable = !string.IsNullOrWhiteSpace(DescriptionIp.Value);
}
