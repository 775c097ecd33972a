namespace Eightfold;

/// <summary>Has a text blink a few times, so that nobody overlooks what changed.</summary>
public sealed class TextBlink : SceneComponent
{
    /// <summary>How often.</summary>
    public int Times { get; set; } = 5;

    /// <summary>Seconds that it is seen, and then isn't.</summary>
    public float Time { get; set; } = 0.12f;

    [FromTemplate] private Text FlashingText { get; set; } = null!;

    public void InitData(string text)
    {
        StopRoutines();
        FlashingText.Content = text;
        Start(BlinkText(text));
    }

    private IEnumerator<Wait> BlinkText(string text)
    {
        for (var i = 0; i < Times; i++)
        {
            yield return Wait.Seconds(Time);
            FlashingText.Content = "";
            yield return Wait.Seconds(Time);
            FlashingText.Content = text;
        }
    }
}
