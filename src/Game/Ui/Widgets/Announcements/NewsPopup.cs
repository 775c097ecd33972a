namespace Eightfold;

/// <summary>Popup that announces good news, with an image, a headline and details.</summary>
public abstract class NewsPopup : AnimatedPanel
{
    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Text Headline { get; set; } = null!;
    /// <summary>Name of the account, hero, skill or feature that the news is about.</summary>
    [FromTemplate] private Text Subject { get; set; } = null!;
    [FromTemplate] private Text Detail { get; set; } = null!;

    /// <summary>Background that covers the screen. A press closes the popup.</summary>
    [FromTemplate] private Button Shade { get; set; } = null!;

    [FromTemplate] private Button TapToClose { get; set; } = null!;

    /// <summary>Whether the game is paused while the popup is open.</summary>
    protected virtual bool PausesGame => false;

    /// <summary>False for a moment after opening, in which a press was probably meant for the previous panel.</summary>
    public override bool CanClose => IsInputDelayOver;

    /// <summary>Seconds after opening in which presses are ignored. Longer than for other panels, because the player has to read the text.</summary>
    protected override double InputDelaySeconds => 0.7;

    protected void Announce(SoundType sound, Sprite? picture, string headlineKey, string subject, string detail)
    {
        SoundManager.Instance.PlaySound(sound);
        Picture.Sprite = picture?.Enlarged(2);
        Headline.Content = headlineKey.Localize().ToUpper();
        Subject.Content = subject;
        Detail.Content = detail;
    }

    internal static string FormatChange(string key, long before, long after) => $"{key.Localize()} {before} → <color={TextColors.Good}>{after}</color>";

    protected override void OnCreated()
    {
        foreach (var button in (ReadOnlySpan<Button>)[Shade, TapToClose]) button.Clicked.Add(_ => Close());
    }

    protected override void OnShow()
    {
        if (PausesGame) GameApp.PauseGame(Object);
    }
}
