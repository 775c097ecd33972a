namespace Eightfold;

/// <summary>Shows changes of stats as floating texts, one after another.</summary>
public sealed class StatChangeTexts : SceneComponent
{
    private const float IntervalSeconds = 0.5f;

    private readonly Queue<string> _queue = new();
    private int _nextLineIndex;
    private bool _isShowing;

    /// <summary>Texts that are used in rotation. Each has disappeared by the time it is used again.</summary>
    [FromTemplate] private Text[] Lines { get; set; } = [];

    /// <summary>Whether a screen is open that can change stats. If the player leaves it, the remaining texts are dropped.</summary>
    private static bool IsStatScreenOpen =>
        MainMenuCanvas.Instance?.Panels.CurrentPanel is PanelType.PetEnhancePanel or PanelType.EquipmentScreen;

    /// <param name="content">Rich text: a green plus or a red minus, the value and the name of the stat.</param>
    public void ShowStatChange(string content)
    {
        _queue.Enqueue(content);
        if (!_isShowing) StartPersistent(ShowAll());
    }

    /// <summary>
    /// Hides all texts. The popup layer is deactivated for a while when a battle starts or ends, and texts that are
    /// still active would repeat their animation afterwards.
    /// </summary>
    protected override void OnDeactivated()
    {
        foreach (var line in Lines) line.Object.ActiveSelf = false;
    }

    private IEnumerator<Wait> ShowAll()
    {
        _isShowing = true;
        while (_queue.TryDequeue(out var content))
        {
            ShowText(Lines[_nextLineIndex++ % Lines.Length], content);
            yield return Wait.Seconds(IntervalSeconds);
            if (!IsStatScreenOpen) _queue.Clear();
        }
        _isShowing = false;
    }

    /// <summary>The animation plays whenever the text is activated.</summary>
    private static void ShowText(Text line, string content)
    {
        line.Content = content;
        line.Object.Restart();
    }
}
