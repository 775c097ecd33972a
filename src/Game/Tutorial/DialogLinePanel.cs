namespace Eightfold;

/// <summary>Dialog line with the portrait of the speaker. A press anywhere or a confirm key closes it.</summary>
public sealed class DialogLinePanel : SceneComponent
{
    /// <summary>Seconds in which key presses are ignored, as they may still be meant for the battle.</summary>
    private const double IgnoredInputSeconds = 0.4;

    [FromTemplate] private Image SpeakerAvatar { get; set; } = null!;

    [FromTemplate] private Text SpeakerName { get; set; } = null!;

    [FromTemplate] private Text DialogText { get; set; } = null!;

    /// <summary>Slides in again with each line, while the screen behind it stays dark.</summary>
    [FromTemplate] private SceneObject Box { get; set; } = null!;

    public bool IsOpen => IsActive && !Animation.IsHiding;

    private ShowHideAnimation Animation => Object.Get<ShowHideAnimation>()!;

    public void ShowDialog(int heroId, string textKey)
    {
        var hero = HeroProfile.Of(heroId);
        SpeakerName.Content = hero.GetLocalizedName().ToUpper();
        SpeakerAvatar.Sprite = hero.SquareIcon;
        DialogText.Key = textKey;
        World.Pointers.Focus.OnWindowShown(Object, IgnoredInputSeconds);
        Animation.Open();
        Box.Restart();
    }

    public void CloseDialog() => Animation.Hide();
}
