using System.Numerics;

namespace Eightfold;

/// <summary>A wheel of prizes that comes to rest on the one that was drawn. It is all the same to it: who draws decides.</summary>
public sealed class SpinWheel : SceneComponent
{
    /// <summary>At first it turns evenly: so many degrees a second.</summary>
    private const float Speed = 480;

    private const int EvenTurns = 2;
    private const float SecondsToRest = 3;

    /// <summary>How far a stud pushes the pointer aside, in degrees.</summary>
    private const float Kick = 17;

    private int _ticks;

    /// <summary>Heard at every stud that passes the pointer.</summary>
    public SoundClip? Tick { get; set; }

    /// <summary>Heard when it stands.</summary>
    public SoundClip? Rest { get; set; }

    /// <summary>So much of a prize it may stop beside its middle.</summary>
    public float Leeway { get; set; }

    public bool IsSpinning { get; private set; }

    public int MaxSlot => SlotContent.ChildCount;

    /// <summary>Its children are the prizes, the first under the pointer, clockwise.</summary>
    [FromTemplate] private Transform SlotContent { get; set; } = null!;

    /// <summary>What turns below them.</summary>
    [FromTemplate] private Transform? Face { get; set; }

    [FromTemplate] private Transform? Pointer { get; set; }

    private float AnglePerItem => 360f / MaxSlot;

    /// <summary>Lays the prizes out around it.</summary>
    public void Setup()
    {
        for (var i = 0; i < MaxSlot; i++) SlotContent.Child(i).LocalEuler = new Vector3(0, 0, -i * AnglePerItem);
        Turn(SlotContent.LocalEuler.Z);
    }

    /// <summary>Spins to a prize; ignored while it spins.</summary>
    public void Rotate(int indexSlot, Action? endSpin = null)
    {
        if (IsSpinning) return;
        IsSpinning = true;
        var start = SlotContent.LocalEuler.Z;
        var rest = (indexSlot + RandNumber.Random(-Leeway, Leeway)) * AnglePerItem;
        var even = start - EvenTurns * 360;
        var left = 360 + ((even - rest) % 360 + 360) % 360;
        // The speed never jumps, and sometimes it creeps over one more stud.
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

    /// <summary>Stops it where it stands; nobody is told.</summary>
    public void StopSpin()
    {
        Object.KillTweens(nameof(Rotate));
        IsSpinning = false;
    }

    protected override void OnCreated() => Setup();

    /// <summary>Prizes can be read at any angle.</summary>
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
