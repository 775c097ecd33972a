namespace Eightfold;

/// <summary>Popup that offers a bonus for watching an ad. The player can decline, and continues without the bonus.</summary>
public sealed class ModuleUIWatchAdPopUp : AnimatedPanel
{
    private Action? _onWatched;
    private Action? _onSkipped;

    [FromTemplate] private Text Title { get; set; } = null!;
    /// <summary>Effect of the ad, such as "×2".</summary>
    [FromTemplate] private Text Gain { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <param name="gain">Label for the effect of the ad, such as "×2".</param>
    /// <param name="rewards">Rewards that the ad adds.</param>
    public void Show(string title, string gain, IReadOnlyList<Resource> rewards, Action onWatched, Action onSkipped)
    {
        (_onWatched, _onSkipped) = (onWatched, onSkipped);
        (Title.Content, Gain.Content) = (title, gain);
        Rewards.ShowRewards(rewards);
    }

    public void OnClickWatchAds() => CloseThen(TakeCallback(ref _onWatched));

    public void OnClickSkip() => CloseThen(TakeCallback(ref _onSkipped));

    private void CloseThen(Action? callback)
    {
        Close();
        callback?.Invoke();
    }
}
