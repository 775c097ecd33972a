namespace Eightfold;

/// <summary>
/// Saves the game as pictures, frame by frame, as long as it is on or until there are enough. However long each takes, the game
/// goes on by the same time from one to the next.
/// </summary>
public sealed class ScreenShotMovie : SceneComponent
{
    private const float FramesASecond = 60;

    private string _realFolder = "";

    /// <summary>In the folder where the program runs; with a number behind it where there is one already.</summary>
    public string Folder { get; set; } = "ScreenshotFolder";

    /// <summary>For each second of the game.</summary>
    public int FrameRate { get; set; } = 25;

    public int FramesToCapture { get; set; } = 25;

    /// <summary>Without what lies behind the figures: where the camera sees nothing, the pictures are transparent.</summary>
    public bool IsCutOut { get; set; }

    /// <summary>So many are saved.</summary>
    public int Frame { get; private set; }

    protected override void OnActivated()
    {
        (Frame, _realFolder) = (0, Folder);
        for (var i = 1; Directory.Exists(_realFolder); i++) _realFolder = $"{Folder}{i}";
        Directory.CreateDirectory(_realFolder);
        World.DrawsEveryFrame = true;
        World.Time.Scale.Request(nameof(ScreenShotMovie), FramesASecond / FrameRate, Object);
        Start(Capture());
    }

    protected override void OnDeactivated() => World.DrawsEveryFrame = false;

    private IEnumerator<Wait> Capture()
    {
        while (Frame < FramesToCapture)
        {
            yield return Wait.Drawn;
            var file = Path.Combine(_realFolder, $"{World.Time.FrameNumber:D4} shot.png");
            if (IsCutOut) World.Painter.SaveTransparentScreenshot(file);
            else World.Painter.SaveScreenshot(file);
            Log.Info($"Frame {Frame++}");
        }
        AndroidUtils.ShowToast($"{Frame} frames in {Path.GetFullPath(_realFolder)}");
        Object.ActiveSelf = false;
    }
}
