namespace Eightfold;

/// <summary>Panel that shows the key of a control and a short explanation. It appears and disappears with a dissolve effect.</summary>
public sealed class LessonPanel : SceneComponent
{
    private const string DissolveParameter = "_Level";

    private BattleLesson? _lesson;
    private float _dissolvedFraction = 1;

    /// <summary>Fraction of the panel that dissolves or appears per second.</summary>
    public float DissolveRate { get; set; } = 3;

    /// <summary>Background of the panel, which dissolves.</summary>
    [FromTemplate] private Image Board { get; set; } = null!;

    /// <summary>Content of the panel.</summary>
    [FromTemplate] private UiGroup Words { get; set; } = null!;
    [FromTemplate] private ActionKeyHint Key { get; set; } = null!;

    /// <summary>Key for the opposite direction, if the control has two directions.</summary>
    [FromTemplate] private ActionKeyHint KeyBack { get; set; } = null!;

    /// <summary>Icon of the mouse button that is bound to the same control.</summary>
    [FromTemplate] private Image Mouse { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    /// <summary>Opens the demonstration of the control. Called by the button beside the text.</summary>
    public void Watch()
    {
        if (_lesson is not null && !GameApp.IsPaused) MainMenuCanvas.Open<ControlDemonstration>(PanelType.ControlDemonstration)!.Play(_lesson);
    }

    /// <summary>Shows a lesson; null hides the panel. The previous lesson disappears first. Must be called each frame.</summary>
    public void Show(BattleLesson? lesson)
    {
        if (lesson != _lesson && _dissolvedFraction >= 1) SetContent(lesson);
        var isDissolving = lesson is null || lesson != _lesson;
        _dissolvedFraction = Math.Clamp(_dissolvedFraction + (isDissolving ? 1 : -1) * DissolveRate * World.Time.Delta, 0, 1);
        Board.OwnMaterial!.Set(DissolveParameter, _dissolvedFraction);
        Words.Alpha = 1 - _dissolvedFraction;
        Board.Object.ActiveSelf = Words.Object.ActiveSelf = _dissolvedFraction < 1;
    }

    protected override void OnEveryFrame()
    {
        Mouse.Object.ActiveSelf = Mouse.Sprite is not null && World.Input.Device == InputDevice.Keyboard;
        if (_dissolvedFraction <= 0 && World.Input[HeroControls.PlayDemonstration].WentDown) Watch();
    }

    private void SetContent(BattleLesson? lesson)
    {
        _lesson = lesson;
        if (lesson is null) return;
        Label.Key = lesson.ExplanationKey;
        Key.Action = KeyBack.Action = lesson.Action;
        KeyBack.Object.ActiveSelf = World.Input[lesson.Action].NegativeKeys.Length > 0;
        Mouse.Sprite = FindMouseIcon(lesson.Action) is { } icon ? World.Assets.Sprite(icon) : null;
    }

    private static string? FindMouseIcon(string action)
    {
        foreach (var key in World.Input[action].Keys)
            if (key is >= Engine.Key.MouseLeft and <= Engine.Key.MouseForward)
                return $"tutorial/{key}";
        return null;
    }
}
