using System.Numerics;

namespace Eightfold;

/// <summary>
/// Visual feedback on a unit that was hit: a red flash, which pauses together with the game, and a shake, which
/// doesn't. Belongs on the skeleton's object.
/// </summary>
public sealed class HitShock : SceneComponent
{
    private const float Fading = 0.05f;

    /// <summary>Seconds between two steps of the fading flash.</summary>
    private const double Shade = 0.01;

    private const int Frames = 14;

    private static readonly float[] Reach = [0.05f, 0.08f, 0.13f];

    private Skeleton _skeleton = null!;
    private Vector3 _shift;
    private float _reach;
    private int _frame = Frames;
    private float _red;
    private double _until;

    /// <summary>
    /// Initial opacity of the red flash. Bosses have a weaker one, as they fill the screen and the flash would hide
    /// their next attack.
    /// </summary>
    public float Reddest { get; set; } = 0.5f;

    public void Tremble(HitWeight weight)
    {
        (_frame, _reach) = (0, Reach[(int)weight]);
        Shift();
    }

    /// <summary>Starts the red flash, or restarts the current one.</summary>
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
        // Avoids a remainder from rounding errors.
        _red = red < Fading / 2 ? 0 : red;
        _until = World.Time.Now + Shade;
        _skeleton.Dark = new Color(1, 0, 0, _red);
    }

    private void Shift()
    {
        var left = 1 - _frame / (float)Frames;
        var side = _frame % 4 < 2 ? 1 : -1;
        // Applies the difference only, as other code may move the object, too.
        var shift = new Vector3(side * _reach * left * left, 0, 0);
        Transform.LocalPosition += shift - _shift;
        _shift = shift;
    }
}
