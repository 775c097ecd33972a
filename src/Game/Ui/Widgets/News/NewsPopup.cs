namespace Eightfold;

/// <summary>Good news in front of turning light: a picture, what happened, and what it brings.</summary>
public abstract class NewsPopup : AnimatorUGUIPanel
{
    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Text Headline { get; set; } = null!;
    [FromTemplate] private Text Subject { get; set; } = null!;
    [FromTemplate] private Text Detail { get; set; } = null!;
    [FromTemplate] private Button Shade { get; set; } = null!;
    [FromTemplate] private Button TapToClose { get; set; } = null!;

    /// <summary>The game waits until it is read.</summary>
    protected virtual bool PausesGame => false;

    /// <summary>Who closes what was there before it doesn't mean this.</summary>
    public override bool CanClose => IsSeen;

    /// <summary>It has to be read as well.</summary>
    protected override double SecondsToSee => 0.7;

    protected void Tell(TypeSoundSE sound, Sprite? picture, string headlineKey, string subject, string detail)
    {
        SoundManager.Instance.PlayAudioSE(sound);
        Picture.Sprite = picture?.Enlarged(2);
        Headline.Content = headlineKey.Localize().ToUpper();
        Subject.Content = subject;
        Detail.Content = detail;
    }

    internal static string Change(string key, long before, long after) => $"{key.Localize()} {before} → <color={Ink.Good}>{after}</color>";

    protected override void OnCreated()
    {
        foreach (var way in (ReadOnlySpan<Button>)[Shade, TapToClose]) way.Clicked.Add(_ => Close());
    }

    protected override void OnShow()
    {
        if (PausesGame) GameApp.PauseGame(Object);
    }
}
