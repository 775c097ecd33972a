namespace Eightfold;

/// <summary>Lets the changes of stats rise as short lines, one after another.</summary>
public sealed class ModuleUIEffect : SceneComponent
{
    /// <summary>From one line to the next.</summary>
    private const float Interval = 0.5f;

    private readonly Queue<string> _waiting = new();
    private int _next;
    private bool _isShowing;

    /// <summary>They take turns: each is gone before its next one.</summary>
    [FromTemplate] private Text[] Lines { get; set; } = [];

    /// <summary>A screen that the player leaves takes along what still waits.</summary>
    private static bool IsWatched =>
        MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow is MainMenuPanelType.PetEnhancePanel or MainMenuPanelType.EquipmentScreen;

    /// <param name="content">Rich text: a green plus or a red minus, the value and the name of the stat.</param>
    public void ShowEffectStat(string content)
    {
        _waiting.Enqueue(content);
        if (!_isShowing) StartForLife(ShowAll());
    }

    /// <summary>The popups go for a while whenever a battle begins or ends. What has risen doesn't rise again when they are back.</summary>
    protected override void OnDeactivated()
    {
        foreach (var line in Lines) line.Object.ActiveSelf = false;
    }

    private IEnumerator<Wait> ShowAll()
    {
        _isShowing = true;
        while (_waiting.TryDequeue(out var content))
        {
            Rise(Lines[_next++ % Lines.Length], content);
            yield return Wait.Seconds(Interval);
            if (!IsWatched) _waiting.Clear();
        }
        _isShowing = false;
    }

    /// <summary>The motion belongs to the line, and starts whenever it is switched on.</summary>
    private static void Rise(Text line, string content)
    {
        line.Content = content;
        line.Object.Restart();
    }
}
