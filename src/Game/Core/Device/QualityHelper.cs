using System.Numerics;

namespace Eightfold;

/// <summary>Picture quality, as saved in the player's settings.</summary>
public enum QualityLevel { Default = -1, High, Medium, Low }

/// <summary>Sets the render resolution: fewer pixels are drawn faster.</summary>
public static class QualityHelper
{
    /// <summary>Delay before the frame rate is measured, so that loading has finished. Also the duration of the measurement.</summary>
    private const float MeasuringSeconds = 5;

    /// <summary>Quality in effect, whether it was chosen or not.</summary>
    public static QualityLevel Current =>
        (QualityLevel)PlayerLocalData.Instance.SavedQuality is var level and (QualityLevel.High or QualityLevel.Low) ? level : QualityLevel.Medium;

    /// <summary>Applies a quality level and saves it. The default isn't saved, so that a later measurement can still choose a level.</summary>
    public static void SetQuality(QualityLevel qualityLevel)
    {
        if (qualityLevel is not (QualityLevel.Default or QualityLevel.High or QualityLevel.Low)) qualityLevel = QualityLevel.Medium;
        World.Painter.Resolution = qualityLevel switch
        {
            QualityLevel.High => new Vector2(1920, 1080),
            QualityLevel.Low => new Vector2(848, 480),
            _ => new Vector2(1280, 720),
        };
        if (qualityLevel == QualityLevel.Default) return;
        PlayerLocalData.Instance.SavedQuality = (int)qualityLevel;
        PlayerLocalData.Instance.Save();
    }

    /// <summary>Measures the frame rate in a battle and sets the quality accordingly, if none has been chosen yet.</summary>
    public static void DetectQuality(this SceneComponent battle)
    {
        if (PlayerLocalData.Instance.SavedQuality == (int)QualityLevel.Default)
            battle.InvokeAfter(MeasuringSeconds, () => battle.Start(MeasureFrameRate(MeasuringSeconds, SetQualityByFrameRate)));
    }

    /// <summary>Sets the quality by the measured frame rate.</summary>
    public static void SetQualityByFrameRate(float averageFps) => SetQuality(GetQualityLevel(averageFps));

    /// <summary>Measures the average number of frames drawn per second, up to 60, over the given number of seconds.</summary>
    public static IEnumerator<Wait> MeasureFrameRate(float seconds, Action<float> callback)
    {
        var (start, frames) = (World.Time.WallNow, 0);
        while (World.Time.WallNow < start + seconds)
        {
            yield return Wait.Drawn;
            frames++;
            // A window in the background may be drawn less often than the machine could.
            if (!World.HasFocus) (start, frames) = (World.Time.WallNow, 0);
        }
        callback(frames / (float)(World.Time.WallNow - start));
    }

    private static QualityLevel GetQualityLevel(float averageFps)
    {
        Log.Info($"averageFps {averageFps}");
        var required = GameAssetPaths.QualityThresholds.Get()!;
        return averageFps >= required.MinFpsForHigh ? QualityLevel.High
            : averageFps >= required.MinFpsForMedium ? QualityLevel.Medium : QualityLevel.Low;
    }
}
