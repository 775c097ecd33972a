namespace Eightfold;

/// <summary>Hero figure in a menu, with a speech bubble that shows a line now and then.</summary>
public sealed class ModuleItemCharacter : BaseSceneBehaviour
{
    /// <summary>Pause between two lines.</summary>
    private const float SilentSeconds = 4;
    private const float SpeakingSeconds = 6;

    private int _heroId;
    private Routine? _speech;

    /// <summary>Whether the lines are chosen automatically. Otherwise the bubble shows the text that the caller has set.</summary>
    public bool SpeaksByItself { get; set; } = true;

    /// <summary>Number of lines that all heroes share.</summary>
    public int SharedLineCount { get; set; } = 10;

    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;

    [FromTemplate] private ShowHideAnimation Bubble { get; set; } = null!;

    [FromTemplate] private Text BubbleText { get; set; } = null!;

    /// <param name="playsEntrance">Whether to play the entrance animation.</param>
    /// <param name="previewHero">Hero to show instead of the player's own.</param>
    public void Init(int heroId, bool playsEntrance = false, PlayerHero? previewHero = null)
    {
        _heroId = heroId;
        Hero.Show(heroId, playsEntrance, previewHero);
    }

    /// <summary>Shows another hero, without the speech bubble of the previous one.</summary>
    public void SwitchHero(int heroId)
    {
        Init(heroId);
        RestartSpeech();
    }

    public void ShowBubble(bool isOn) => Bubble.Object.ActiveSelf = isOn;

    public void SetBubbleContent(string content) => BubbleText.Content = content;

    protected override void OnActivated() => RestartSpeech();

    /// <summary>Restarts the speech bubble, beginning with a pause.</summary>
    private void RestartSpeech()
    {
        Bubble.Object.ActiveSelf = false;
        _speech?.Stop();
        _speech = Start(Speak());
    }

    private IEnumerator<Wait> Speak()
    {
        while (true)
        {
            yield return Wait.Seconds(SilentSeconds / 2);
            // Heroes don't chat during the tutorial.
            yield return Wait.For(static () => TutorialManager.IsCompleted);
            if (SpeaksByItself) SetBubbleContent(HeroSpeechLines.NextLine(_heroId, SharedLineCount));
            ShowBubble(true);
            yield return Wait.Seconds(SpeakingSeconds);
            Bubble.Hide();
            yield return Wait.Seconds(SilentSeconds / 2);
        }
    }
}
