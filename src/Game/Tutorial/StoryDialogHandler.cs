namespace Eightfold;

/// <summary>A line of somebody, with his face beside it. A press anywhere closes it, and so do the keys that confirm.</summary>
public sealed class StoryDialogHandler : SceneComponent
{
    /// <summary>Who still jumps meanwhile has read nothing yet.</summary>
    private const double SecondsToRead = 0.4;

    private double _readAt;

    [FromTemplate] private Image SpeakerAvatar { get; set; } = null!;

    [FromTemplate] private Text SpeakerName { get; set; } = null!;

    [FromTemplate] private Text DialogText { get; set; } = null!;

    public void ShowDialog(int heroId, string textKey)
    {
        var hero = HeroBannerInfo.Of(heroId);
        SpeakerName.Content = hero.GetHeroNameLocalized().ToUpper();
        SpeakerAvatar.Sprite = hero.IconSquare;
        DialogText.Key = textKey;
        _readAt = World.Time.RealNow + SecondsToRead;
        Object.Restart();
    }

    public void CloseDialog() => Object.ActiveSelf = false;

    protected override void OnEveryFrame()
    {
        // Where a button is chosen by keys, that one is pressed.
        if (World.Input["confirm"].WentDown && !World.Pointers.Focus.IsShown && World.Time.RealNow >= _readAt) CloseDialog();
    }
}
