using System.Numerics;

namespace Eightfold;

/// <summary>Popup with the animation of the rolled die. The player can close it once the die has landed.</summary>
public sealed class ModuleUIPopUpDiceRoll : AnimatedPanel
{
    private const float ShakeSeconds = 1.5f, FallSeconds = 0.15f, FallHeight = 260;

    private Action? _closed;
    private bool _hasLanded;

    public override bool CanClose => _hasLanded;

    /// <summary>Sprites of the die's faces, from one to six.</summary>
    public List<Sprite> Faces { get; set; } = [];

    [FromTemplate] private UiTransform Dice { get; set; } = null!;
    [FromTemplate] private Image Face { get; set; } = null!;
    [FromTemplate] private SceneObject ContinueButton { get; set; } = null!;

    /// <param name="closed">Called when the popup has closed.</param>
    public void Show(int number, Action closed)
    {
        (_closed, _hasLanded, ContinueButton.ActiveSelf) = (closed, false, false);
        SoundManager.Instance.PlaySound(SoundType.ShakeDice);
        Dice.AnchoredPosition = new Vector2(0, FallHeight);
        Object.AnimateNumber(0, 1, ShakeSeconds, time =>
        {
            Face.Sprite = Faces[(int)(time * 14 + number) % Faces.Count];
            Dice.LocalEuler = new Vector3(0, 0, 16 * MathF.Sin(time * 46));
        }).Ease(Ease.Linear).InRealTime().OnComplete(() =>
        {
            Face.Sprite = Faces[number - 1];
            Dice.LocalEuler = Vector3.Zero;
            // The sound contains the fall, too: it has the same length.
            SoundManager.Instance.PlaySound(SoundType.RollDice, stopPrevious: true);
            Dice.SlideTo(Vector2.Zero, FallSeconds).Ease(Ease.InCubic).InRealTime().OnComplete(Land);
        });
    }

    protected override void OnHide()
    {
        var closed = _closed;
        _closed = null;
        closed?.Invoke();
    }

    private void Land()
    {
        Dice.ScaleTo(1, 0.3f).From(new Vector3(1.15f, 0.8f, 1)).Ease(Ease.OutBack).InRealTime();
        (_hasLanded, ContinueButton.ActiveSelf) = (true, true);
    }
}
