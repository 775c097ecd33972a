using System.Runtime.InteropServices;
using R3;

namespace Eightfold;

/// <summary>Memory usage, garbage collections and device data, in a corner of the screen while test mode is active.</summary>
public sealed class DeviceInfoPanel : SceneComponent
{
    private const int MegabyteShift = 20;

    /// <summary>Parent of all elements of the panel.</summary>
    [FromTemplate] private SceneObject Panel { get; set; } = null!;

    /// <summary>Parent of all elements except the frame rate.</summary>
    [FromTemplate] private SceneObject Details { get; set; } = null!;

    [FromTemplate] private Text Memory { get; set; } = null!;

    /// <summary>Number of garbage collections of each generation.</summary>
    [FromTemplate] private Text Collections { get; set; } = null!;

    /// <summary>Operating system, processor and resolution.</summary>
    [FromTemplate] private Text Machine { get; set; } = null!;

    /// <summary>Called by the button.</summary>
    public void OpenBoard() => CheatBoard.Toggle();

    protected override void OnCreated()
    {
        GameManager.Instance.ShowsOnlyFrameRate.Subscribe(isOnly => Details.ActiveSelf = !isOnly).AddTo(this);
        World.Streams.Interval(1, isRealTime: true).Subscribe(_ => ShowNumbers()).AddTo(this);
        ShowNumbers();
    }

    /// <summary>Hides the panel while the cheat board is open, because it would cover the board.</summary>
    protected override void OnLateFrame() => Panel.ActiveSelf = GameManager.Instance.IsTestModeOn && CheatBoard.Instance is null;

    private void ShowNumbers()
    {
        Memory.Write($"{Environment.WorkingSet >> MegabyteShift} MB");
        Collections.Write($"{GC.CollectionCount(0)} / {GC.CollectionCount(1)} / {GC.CollectionCount(2)}");
        var size = World.Painter.WindowSize;
        Machine.Write(
            $"{RuntimeInformation.OSDescription}\n{Environment.ProcessorCount} x {RuntimeInformation.ProcessArchitecture.ToString()}, {size.X} x {size.Y}");
    }
}
