using System.Numerics;

namespace Eightfold;

/// <summary>Wheel of prizes that spins and stops at the prize chosen by the caller.</summary>
public sealed class SpinWheel : SceneComponent
{
    /// <summary>Speed of the first rotations, in degrees per second.</summary>
    private const float InitialDegreesPerSecond = 480;

    private const int ConstantSpeedRotations = 2;
    private const float DecelerationSeconds = 3;

    /// <summary>Angle in degrees by which the studs between the prizes deflect the pointer as they pass it.</summary>
    private const float PointerDeflection = 17;

    private int _passedStudIndex;

    /// <summary>Played whenever a stud passes the pointer.</summary>
    public SoundClip? TickSound { get; set; }

    public SoundClip? StopSound { get; set; }

    /// <summary>Maximum random distance from the middle of a prize at which the wheel stops, as a fraction of the prize's width.</summary>
    public float MaxStopOffset { get; set; }

    public bool IsSpinning { get; private set; }

    public int PrizeCount => SlotContent.ChildCount;

    /// <summary>Parent of the prizes. The first prize is under the pointer, and the others follow clockwise.</summary>
    [FromTemplate] private Transform SlotContent { get; set; } = null!;

    /// <summary>Image of the wheel, which rotates with the prizes.</summary>
    [FromTemplate] private Transform? Face { get; set; }

    [FromTemplate] private Transform? Pointer { get; set; }

    private float AnglePerPrize => 360f / PrizeCount;

    /// <summary>Arranges the prizes on the wheel.</summary>
    public void ArrangePrizes()
    {
        for (var i = 0; i < PrizeCount; i++) SlotContent.Child(i).LocalEuler = new Vector3(0, 0, -i * AnglePerPrize);
        SetAngle(SlotContent.LocalEuler.Z);
    }

    /// <summary>Spins to a prize. Ignored while the wheel is already spinning.</summary>
    public void SpinTo(int prizeIndex, Action? onStopped = null)
    {
        if (IsSpinning) return;
        IsSpinning = true;
        var startAngle = SlotContent.LocalEuler.Z;
        var endAngle = (prizeIndex + RandNumber.Random(-MaxStopOffset, MaxStopOffset)) * AnglePerPrize;
        var decelerationStartAngle = startAngle - ConstantSpeedRotations * 360;
        var remainingAngle = 360 + ((decelerationStartAngle - endAngle) % 360 + 360) % 360;
        // Exponent of the easing curve, chosen so that the deceleration begins at the current speed.
        var exponent = InitialDegreesPerSecond * DecelerationSeconds / remainingAngle;
        Object.AnimateNumber(startAngle, decelerationStartAngle, ConstantSpeedRotations * 360 / InitialDegreesPerSecond, SetAngle)
            .Ease(Ease.Linear).Named(nameof(SpinTo)).OnComplete(Decelerate);

        void Decelerate() => Object.AnimateNumber(0, 1, DecelerationSeconds, progress =>
            SetAngle(decelerationStartAngle - remainingAngle * (1 - MathF.Pow(1 - progress, exponent))))
            .Ease(Ease.Linear).Named(nameof(SpinTo)).OnComplete(() =>
            {
                SetAngle(endAngle);
                IsSpinning = false;
                SoundManager.Instance.PlayClip(StopSound);
                onStopped?.Invoke();
            });
    }

    /// <summary>Stops the wheel at its current angle, without a callback.</summary>
    public void Stop()
    {
        Object.KillTweens(nameof(SpinTo));
        IsSpinning = false;
    }

    protected override void OnCreated() => ArrangePrizes();

    /// <summary>Rotates the wheel, but keeps the prizes upright.</summary>
    private void SetAngle(float angle)
    {
        SlotContent.LocalEuler = new Vector3(0, 0, angle);
        if (Face.OrNull() is { } face) face.LocalEuler = SlotContent.LocalEuler;
        for (var i = 0; i < PrizeCount; i++)
            if (SlotContent.Child(i).ChildCount > 0) SlotContent.Child(i).Child(0).LocalEuler = new Vector3(0, 0, i * AnglePerPrize - angle);
        if (PrizeCount == 0) return;
        var studIndex = (int)MathF.Floor(angle / AnglePerPrize + 0.5f);
        if (studIndex == _passedStudIndex) return;
        _passedStudIndex = studIndex;
        if (!IsSpinning) return;
        SoundManager.Instance.PlayClip(TickSound);
        Pointer.OrNull()?.RotateTo(Vector3.Zero, 0.08f).From(new Vector3(0, 0, PointerDeflection));
    }
}
