namespace Eightfold;

/// <summary>
/// Saves each frame as an image while active, until the requested number is reached. Game time advances by the same
/// step per frame, however long saving takes.
/// </summary>
public sealed class ScreenShotMovie : SceneComponent
{
    private const float LogicFrameRate = 60;

    private string _outputFolder = "";

    /// <summary>Relative to the working directory. A number is appended if the folder exists.</summary>
    public string Folder { get; set; } = "ScreenshotFolder";

    /// <summary>Frames per second of game time.</summary>
    public int FrameRate { get; set; } = 25;

    public int FramesToCapture { get; set; } = 25;

    /// <summary>Whether the background is left out, so that it is transparent in the images.</summary>
    public bool IsBackgroundTransparent { get; set; }

    /// <summary>Number of saved frames.</summary>
    public int SavedFrameCount { get; private set; }

    protected override void OnActivated()
    {
        (SavedFrameCount, _outputFolder) = (0, Folder);
        for (var i = 1; Directory.Exists(_outputFolder); i++) _outputFolder = $"{Folder}{i}";
        Directory.CreateDirectory(_outputFolder);
        World.DrawsEveryFrame = true;
        World.Time.Scale.Request(nameof(ScreenShotMovie), LogicFrameRate / FrameRate, Object);
        Start(Capture());
    }

    protected override void OnDeactivated() => World.DrawsEveryFrame = false;

    private IEnumerator<Wait> Capture()
    {
        while (SavedFrameCount < FramesToCapture)
        {
            yield return Wait.Drawn;
            var file = Path.Combine(_outputFolder, $"{World.Time.FrameNumber:D4} shot.png");
            if (IsBackgroundTransparent) World.Painter.SaveTransparentScreenshot(file);
            else World.Painter.SaveScreenshot(file);
            Log.Info($"Frame {SavedFrameCount++}");
        }
        Toasts.Show($"{SavedFrameCount} frames in {Path.GetFullPath(_outputFolder)}");
        Object.ActiveSelf = false;
    }
}
