namespace Eightfold;

/// <summary>Changes a text and makes it blink a few times.</summary>
public sealed class TextBlink : SceneComponent
{
    public int BlinkCount { get; set; } = 5;

    /// <summary>Seconds for which the text is first hidden and then visible, in each blink.</summary>
    public float PhaseSeconds { get; set; } = 0.12f;

    [FromTemplate] private Text FlashingText { get; set; } = null!;

    public void InitData(string text)
    {
        StopRoutines();
        FlashingText.Content = text;
        Start(BlinkText(text));
    }

    private IEnumerator<Wait> BlinkText(string text)
    {
        for (var i = 0; i < BlinkCount; i++)
        {
            yield return Wait.Seconds(PhaseSeconds);
            FlashingText.Content = "";
            yield return Wait.Seconds(PhaseSeconds);
            FlashingText.Content = text;
        }
    }
}
