using System.Numerics;

namespace Eightfold;

/// <summary>
/// What a blow does to the picture of whoever takes it: a white flash, then a tint in the colour of the blow, and a
/// tremble. It goes on while the game stands still for the hit. Stands on the object of the skeleton.
/// </summary>
public sealed class HitShock : SceneComponent
{
    private const int WhiteFrames = 3;
    private const int Frames = 14;

    private static readonly Color Pain = new(1, 0, 0);
    private static readonly float[] Reach = [0.05f, 0.08f, 0.13f];

    private Skeleton _skeleton = null!;
    private Vector3 _shift;
    private Color _color;
    private float _reach;
    private int _frame = Frames;

    public void Begin(HitWeight weight, Color color)
    {
        (_frame, _reach, _color) = (0, Reach[(int)weight], color);
        Show();
    }

    /// <summary>What hurts without a blow: poison, fire. A blow that is still seen says more.</summary>
    public void Glow()
    {
        if (_frame < Frames && _reach > 0) return;
        (_frame, _reach, _color) = (WhiteFrames, 0, Pain);
        Show();
    }

    protected override void OnCreated() => _skeleton = Object.Get<Skeleton>()!;

    protected override void OnLateFrame()
    {
        if (_frame >= Frames) return;
        _frame++;
        Show();
    }

    protected override void OnDeactivated()
    {
        _frame = Frames;
        Show();
    }

    private void Show()
    {
        var left = 1 - _frame / (float)Frames;
        var side = _frame % 4 < 2 ? 1 : -1;
        // Somebody else may turn and move the figure meanwhile.
        var shift = new Vector3(side * _reach * left * left, 0, 0);
        Transform.LocalPosition += shift - _shift;
        _shift = shift;
        _skeleton.Dark = _frame < WhiteFrames ? Color.White : _color.Fade(left * 0.7f);
    }
}
