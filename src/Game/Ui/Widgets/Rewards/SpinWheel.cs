using System.Numerics;

namespace Eightfold;

/// <summary>A wheel of prizes that comes to rest on the one that was drawn. It is all the same size: who draws decides.</summary>
public sealed class SpinWheel : SceneComponent
{
    private const float SecondsPerTurn = 0.9f;

    /// <summary>How far the wheel pushes its pointer aside, in degrees.</summary>
    private const float Kick = 15;

    private int _ticks;

    /// <summary>Turns before it comes to rest.</summary>
    public int Turns { get; set; } = 6;

    /// <summary>Heard at every half slot that passes the pointer.</summary>
    public SoundClip? Tick { get; set; }

    public bool IsSpinning { get; private set; }

    public int MaxSlot => SlotContent.ChildCount;

    /// <summary>Its children are the prizes, the first under the pointer, clockwise.</summary>
    [FromTemplate] private Transform SlotContent { get; set; } = null!;

    [FromTemplate] private Transform? Pointer { get; set; }

    private float AnglePerItem => 360f / MaxSlot;

    /// <summary>Lays the prizes out around it.</summary>
    public void Setup()
    {
        for (var i = 0; i < MaxSlot; i++) SlotContent.Child(i).LocalEuler = new Vector3(0, 0, -i * AnglePerItem);
    }

    /// <summary>Spins to a prize; ignored while it spins.</summary>
    public void Rotate(int indexSlot, Action? endSpin = null)
    {
        if (IsSpinning) return;
        IsSpinning = true;
        var start = SlotContent.LocalEuler.Z;
        var rest = indexSlot * AnglePerItem;
        Object.Count(start, rest - Turns * 360, Turns * SecondsPerTurn, Turn).Ease(Ease.OutCubic).Named(nameof(Rotate)).OnComplete(() =>
        {
            SlotContent.LocalEuler = new Vector3(0, 0, rest);
            IsSpinning = false;
            endSpin?.Invoke();
        });
    }

    /// <summary>Stops it where it stands; nobody is told.</summary>
    public void StopSpin()
    {
        Object.KillTweens(nameof(Rotate));
        IsSpinning = false;
    }

    protected override void OnCreated() => Setup();

    private void Turn(float angle)
    {
        SlotContent.LocalEuler = new Vector3(0, 0, angle);
        var ticks = (int)MathF.Floor(angle / AnglePerItem * 2);
        if (ticks == _ticks) return;
        _ticks = ticks;
        SoundManager.Instance.PlayAudioFile(Tick);
        Pointer.OrNull()?.TurnTo(Vector3.Zero, 0.15f).From(new Vector3(0, 0, Kick));
    }
}
