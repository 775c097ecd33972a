/*
 * Fills a question popup and hands the answer back to its caller. Show replaces both callbacks, so
 * each use starts with its own pair. A click handler takes its callback, closes the popup and only
 * then runs it.
 */
namespace Eightfold;

/// <summary>Question that shows the possible rewards.</summary>
public sealed class ModuleUINotificationRewardPopup : AnimatedPanel
{
    private Action? _onYes;
    private Action? _onNo;

    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private Text DescriptionTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    /// <param name="title">Null hides the title. The same applies to the description.</param>
    public void Show(string? title, string? description, IReadOnlyList<Resource> rewards, Action? onYes, Action? onNo)
    {
        (_onYes, _onNo) = (onYes, onNo);
        SetText(title, TitleTxt);
        SetText(description, DescriptionTxt);
        ModuleShowRewards.ShowRewards(rewards, "×{0}");
    }

    public void OnClickYes()
    {
        var onYes = TakeCallback(ref _onYes);
        Close();
        // Without a yes callback the claim sound is skipped too.
        if (onYes is null) return;
        SoundManager.Instance.PlaySound(SoundType.ClaimReward);
        onYes();
    }

    public void OnClickNo()
    {
        var onNo = TakeCallback(ref _onNo);
        Close();
        onNo?.Invoke();
    }

    private static void SetText(string? value, Text label)
    {
        // Only null hides the label: an empty string leaves it active with no text.
        label.Object.ActiveSelf = value is not null;
        label.Content = value ?? "";
    }
}
