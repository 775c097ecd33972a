namespace Eightfold;

/// <summary>A line of somebody, with his face beside it. A press anywhere closes it, and so do the keys that confirm.</summary>
public sealed class StoryDialogHandler : SceneComponent
{
    /// <summary>Who still jumps meanwhile has read nothing yet.</summary>
    private const double SecondsToRead = 0.4;

    [FromTemplate] private Image SpeakerAvatar { get; set; } = null!;

    [FromTemplate] private Text SpeakerName { get; set; } = null!;

    [FromTemplate] private Text DialogText { get; set; } = null!;

    public void ShowDialog(int heroId, string textKey)
    {
        var hero = HeroBannerInfo.Of(heroId);
        SpeakerName.Content = hero.GetHeroNameLocalized().ToUpper();
        SpeakerAvatar.Sprite = hero.IconSquare;
        DialogText.Key = textKey;
        World.Pointers.Focus.OnWindowShown(Object, SecondsToRead);
        Object.Restart();
    }

    public void CloseDialog() => Object.ActiveSelf = false;
}
