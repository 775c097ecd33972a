namespace Eightfold;

/// <summary>Panel that shows the key of a control and a short explanation. It appears and disappears with a dissolve effect.</summary>
public sealed class BoardDisplayTutorial : SceneComponent
{
    private const string Level = "_Level";

    private BattleLesson? _lesson;
    private float _level = 1;

    /// <summary>Fraction of the panel that dissolves or appears per second.</summary>
    public float SpeedDissolve { get; set; } = 3;

    [FromTemplate] private Image Board { get; set; } = null!;

    /// <summary>Content of the panel.</summary>
    [FromTemplate] private Group Words { get; set; } = null!;
    [FromTemplate] private KeyCap Key { get; set; } = null!;
    [FromTemplate] private KeyCap KeyBack { get; set; } = null!;

    /// <summary>Icon of the mouse button that is bound to the same control.</summary>
    [FromTemplate] private Image Mouse { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    /// <summary>Opens the demonstration of the control. Called by the button beside the text.</summary>
    public void Watch()
    {
        if (_lesson is not null && !GameApp.IsGamePause) MainMenuCanvas.Open<ActionVideoTutorial>(MainMenuPanelType.VideosTutorial)!.PlayVideo(_lesson);
    }

    /// <summary>Shows a lesson; null hides the panel. The previous lesson disappears first. Must be called each frame.</summary>
    public void Show(BattleLesson? lesson)
    {
        if (lesson != _lesson && _level >= 1) Write(lesson);
        var isLeaving = lesson is null || lesson != _lesson;
        _level = Math.Clamp(_level + (isLeaving ? 1 : -1) * SpeedDissolve * World.Time.Delta, 0, 1);
        Board.OwnMaterial!.Set(Level, _level);
        Words.Alpha = 1 - _level;
        Board.Object.ActiveSelf = Words.Object.ActiveSelf = _level < 1;
    }

    protected override void OnEveryFrame()
    {
        Mouse.Object.ActiveSelf = Mouse.Sprite is not null && World.Input.Device == InputDevice.Keyboard;
        if (_level <= 0 && World.Input[HeroControls.Watch].WentDown) Watch();
    }

    private void Write(BattleLesson? lesson)
    {
        _lesson = lesson;
        if (lesson is null) return;
        Label.Key = lesson.Text;
        Key.Action = KeyBack.Action = lesson.Action;
        KeyBack.Object.ActiveSelf = World.Input[lesson.Action].NegativeKeys.Length > 0;
        Mouse.Sprite = FindMouse(lesson.Action) is { } picture ? World.Assets.Sprite(picture) : null;
    }

    private static string? FindMouse(string action)
    {
        foreach (var key in World.Input[action].Keys)
            if (key is >= Engine.Key.MouseLeft and <= Engine.Key.MouseForward)
                return $"tutorial/{key}";
        return null;
    }
}
