namespace Eightfold;

/// <summary>A hero who stands in a menu and says something now and then.</summary>
public sealed class ModuleItemCharacter : BaseSceneBehaviour
{
    /// <summary>From one line to the next.</summary>
    private const float SilentSeconds = 4;
    private const float SpeakingSeconds = 6;

    private int _heroId;
    private Routine? _speech;

    /// <summary>Without, the bubble shows what it is given.</summary>
    public bool SpeaksByItself { get; set; } = true;

    /// <summary>How many lines there are to choose from.</summary>
    public int MesCount { get; set; } = 10;

    [FromTemplate] private SkinGraphicUIPlayer HeroObj { get; set; } = null!;

    [FromTemplate] private Appearance BubbleBar { get; set; } = null!;

    [FromTemplate] private Text BubbleText { get; set; } = null!;

    /// <param name="isHaveAppear">The hero drops in, instead of standing there.</param>
    /// <param name="previewHero">Shown in place of the account's own.</param>
    public void Init(int heroId, bool isHaveAppear = false, PlayerHero? previewHero = null)
    {
        _heroId = heroId;
        HeroObj.Show(heroId, isHaveAppear, previewHero);
    }

    /// <summary>Another hero takes the place, and the bubble with what the last one said is gone.</summary>
    public void ChangeUICharacter(int heroId)
    {
        Init(heroId);
        BeginToSpeak();
    }

    public void TurnOnOffBubbleText(bool isOn) => BubbleBar.Object.ActiveSelf = isOn;

    public void SetBubbleContent(string content) => BubbleText.Content = content;

    protected override void OnActivated() => BeginToSpeak();

    /// <summary>After a moment of silence.</summary>
    private void BeginToSpeak()
    {
        BubbleBar.Object.ActiveSelf = false;
        _speech?.Stop();
        _speech = Start(Speak());
    }

    private IEnumerator<Wait> Speak()
    {
        while (true)
        {
            yield return Wait.Seconds(SilentSeconds / 2);
            // Who teaches doesn't chat.
            yield return Wait.For(static () => TutorialManager.IsAllTutorialCompleted);
            if (SpeaksByItself) SetBubbleContent(HeroLines.Draw(_heroId, MesCount));
            TurnOnOffBubbleText(true);
            yield return Wait.Seconds(SpeakingSeconds);
            BubbleBar.Hide();
            yield return Wait.Seconds(SilentSeconds / 2);
        }
    }
}
