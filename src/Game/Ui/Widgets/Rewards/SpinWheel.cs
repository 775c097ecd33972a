using System.Numerics;

namespace Eightfold;

/// <summary>Wheel of prizes that spins and stops at the prize chosen by the caller.</summary>
public sealed class SpinWheel : SceneComponent
{
    /// <summary>Speed of the first rotations, in degrees per second.</summary>
    private const float Speed = 480;

    private const int EvenTurns = 2;
    private const float SecondsToRest = 3;

    /// <summary>Angle by which a passing stud deflects the pointer, in degrees.</summary>
    private const float Kick = 17;

    private int _ticks;

    /// <summary>Played whenever a stud passes the pointer.</summary>
    public SoundClip? Tick { get; set; }

    public SoundClip? Rest { get; set; }

    /// <summary>Maximum random distance from the middle of a prize at which the wheel stops, as a fraction of the prize's width.</summary>
    public float Leeway { get; set; }

    public bool IsSpinning { get; private set; }

    public int MaxSlot => SlotContent.ChildCount;

    /// <summary>Parent of the prizes. The first prize is under the pointer, and the others follow clockwise.</summary>
    [FromTemplate] private Transform SlotContent { get; set; } = null!;

    /// <summary>Image of the wheel, which rotates with the prizes.</summary>
    [FromTemplate] private Transform? Face { get; set; }

    [FromTemplate] private Transform? Pointer { get; set; }

    private float AnglePerItem => 360f / MaxSlot;

    /// <summary>Arranges the prizes on the wheel.</summary>
    public void Setup()
    {
        for (var i = 0; i < MaxSlot; i++) SlotContent.Child(i).LocalEuler = new Vector3(0, 0, -i * AnglePerItem);
        Turn(SlotContent.LocalEuler.Z);
    }

    /// <summary>Spins to a prize. Ignored while the wheel is already spinning.</summary>
    public void Rotate(int indexSlot, Action? endSpin = null)
    {
        if (IsSpinning) return;
        IsSpinning = true;
        var start = SlotContent.LocalEuler.Z;
        var rest = (indexSlot + RandNumber.Random(-Leeway, Leeway)) * AnglePerItem;
        var even = start - EvenTurns * 360;
        var left = 360 + ((even - rest) % 360 + 360) % 360;
        // Exponent of the easing curve, chosen so that the deceleration begins at the current speed.
        var slowing = Speed * SecondsToRest / left;
        Object.Count(start, even, EvenTurns * 360 / Speed, Turn).Ease(Ease.Linear).Named(nameof(Rotate)).OnComplete(() =>
            Object.Count(0, 1, SecondsToRest, time => Turn(even - left * (1 - MathF.Pow(1 - time, slowing)))).Ease(Ease.Linear)
                .Named(nameof(Rotate)).OnComplete(() =>
                {
                    Turn(rest);
                    IsSpinning = false;
                    SoundManager.Instance.PlayAudioFile(Rest);
                    endSpin?.Invoke();
                }));
    }

    /// <summary>Stops the wheel at its current angle, without a callback.</summary>
    public void StopSpin()
    {
        Object.KillTweens(nameof(Rotate));
        IsSpinning = false;
    }

    protected override void OnCreated() => Setup();

    /// <summary>Rotates the wheel, but keeps the prizes upright.</summary>
    private void Turn(float angle)
    {
        SlotContent.LocalEuler = new Vector3(0, 0, angle);
        if (Face.OrNull() is { } face) face.LocalEuler = SlotContent.LocalEuler;
        for (var i = 0; i < MaxSlot; i++)
            if (SlotContent.Child(i).ChildCount > 0) SlotContent.Child(i).Child(0).LocalEuler = new Vector3(0, 0, i * AnglePerItem - angle);
        if (MaxSlot == 0) return;
        var ticks = (int)MathF.Floor(angle / AnglePerItem + 0.5f);
        if (ticks == _ticks) return;
        _ticks = ticks;
        if (!IsSpinning) return;
        SoundManager.Instance.PlayAudioFile(Tick);
        Pointer.OrNull()?.TurnTo(Vector3.Zero, 0.08f).From(new Vector3(0, 0, Kick));
    }
}
