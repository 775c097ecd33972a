namespace Eightfold;

/// <summary>Question that shows the possible rewards.</summary>
public sealed class ModuleUINotificationRewardPopup : AnimatorUGUIPanel
{
    private Action? _yes;
    private Action? _no;

    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private Text DescriptionTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    /// <param name="title">Null hides the title. The same applies to the description.</param>
    public void Show(string? title, string? description, IReadOnlyList<Resource> rewards, Action? yesAction, Action? noAction)
    {
        (_yes, _no) = (yesAction, noAction);
        SetText(title, TitleTxt);
        SetText(description, DescriptionTxt);
        ModuleShowRewards.GenerateRewards(rewards, "×{0}");
    }

    public void OnClickYes()
    {
        var yes = Take(ref _yes);
        Close();
        if (yes is null) return;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
        yes();
    }

    public void OnClickNo()
    {
        var no = Take(ref _no);
        Close();
        no?.Invoke();
    }

    private static void SetText(string? value, Text txt)
    {
        txt.Object.ActiveSelf = value is not null;
        txt.Content = value ?? "";
    }
}
