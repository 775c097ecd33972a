using System.Numerics;

namespace Eightfold;

/// <summary>
/// What a hit does to the picture of whoever takes it. He glows red, which lasts as long as the game stands still for
/// the hit, and he trembles, which doesn't stop for it. Stands on the object of the skeleton.
/// </summary>
public sealed class HitShock : SceneComponent
{
    private const float Fading = 0.05f;

    /// <summary>Seconds from one shade to the next.</summary>
    private const double Shade = 0.01;

    /// <summary>Of the tremble.</summary>
    private const int Frames = 14;

    private static readonly float[] Reach = [0.05f, 0.08f, 0.13f];

    private Skeleton _skeleton = null!;
    private Vector3 _shift;
    private float _reach;
    private int _frame = Frames;
    private float _red;
    private double _until;

    /// <summary>How red he glows at first. Who fills the picture would hide in it what he is about to do.</summary>
    public float Reddest { get; set; } = 0.5f;

    public void Tremble(HitWeight weight)
    {
        (_frame, _reach) = (0, Reach[(int)weight]);
        Shift();
    }

    /// <summary>One hit glows at a time.</summary>
    public void Glow() => Paint(Reddest);

    public void EndGlow() => Paint(0);

    protected override void OnCreated() => _skeleton = Object.Get<Skeleton>()!;

    protected override void OnLateFrame()
    {
        if (_red > 0 && World.Time.Now >= _until) Paint(_red - Fading);
        if (_frame >= Frames) return;
        _frame++;
        Shift();
    }

    protected override void OnDeactivated()
    {
        _frame = Frames;
        Shift();
        EndGlow();
    }

    private void Paint(float red)
    {
        // What rounding leaves of it is nothing.
        _red = red < Fading / 2 ? 0 : red;
        _until = World.Time.Now + Shade;
        _skeleton.Dark = new Color(1, 0, 0, _red);
    }

    private void Shift()
    {
        var left = 1 - _frame / (float)Frames;
        var side = _frame % 4 < 2 ? 1 : -1;
        // Somebody else may turn and move the figure meanwhile.
        var shift = new Vector3(side * _reach * left * left, 0, 0);
        Transform.LocalPosition += shift - _shift;
        _shift = shift;
    }
}
