using System.Runtime.InteropServices;
using R3;

namespace Eightfold;

/// <summary>What the game costs the machine, in a corner of the screen while test mode is on.</summary>
public sealed class DeviceInfos : SceneComponent
{
    private const int Megabyte = 20;

    /// <summary>All that there is to see.</summary>
    [FromTemplate] private SceneObject Panel { get; set; } = null!;

    /// <summary>What is seen besides the frame rate.</summary>
    [FromTemplate] private SceneObject Details { get; set; } = null!;

    [FromTemplate] private Text Memory { get; set; } = null!;

    [FromTemplate] private Text Collections { get; set; } = null!;

    [FromTemplate] private Text Machine { get; set; } = null!;

    /// <summary>Called by the button.</summary>
    public void OpenBoard() => CheatBoard.OpenOrClose();

    protected override void OnCreated()
    {
        GameManager.Instance.IsOnlyFpsTest.Subscribe(isOnly => Details.ActiveSelf = !isOnly).AddTo(this);
        World.Streams.Interval(1, real: true).Subscribe(_ => ShowNumbers()).AddTo(this);
        var size = World.Painter.Size;
        Machine.Write(
            $"{RuntimeInformation.OSDescription}\n{Environment.ProcessorCount} x {RuntimeInformation.ProcessArchitecture.ToString()}, {size.X} x {size.Y}");
        ShowNumbers();
    }

    /// <summary>It doesn't lie over the board, which was there before it.</summary>
    protected override void OnLateFrame() => Panel.ActiveSelf = GameManager.Instance.IsTest && CheatBoard.Instance is null;

    private void ShowNumbers()
    {
        Memory.Write($"{Environment.WorkingSet >> Megabyte} MB");
        Collections.Write($"{GC.CollectionCount(0)} / {GC.CollectionCount(1)} / {GC.CollectionCount(2)}");
    }
}
