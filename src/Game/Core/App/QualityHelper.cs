namespace Eightfold;

/// <summary>As the player's settings keep it.</summary>
public enum QualityLevel { Default = -1, High, Medium, Low }

/// <summary>How many lines the picture has: fewer are drawn faster.</summary>
public static class QualityHelper
{
    /// <summary>Applies a level and remembers it; without a choice, the picture stays as fine as the window.</summary>
    public static void SetQuality(QualityLevel qualityLevel)
    {
        if (qualityLevel == QualityLevel.Default) return;
        World.Painter.Lines = qualityLevel switch { QualityLevel.High => 1080, QualityLevel.Low => 480, _ => 720 };
        DataAccountPlayer.PlayerLocalData.LevelGraphic = (int)qualityLevel;
        DataAccountPlayer.SaveDataLocal();
    }

    /// <summary>Chooses for a player who hasn't, by what was measured in a battle.</summary>
    public static void SetQualityLevelDefault(float averageFps) => SetQuality(CalculateQualityLevel(averageFps));

    /// <summary>How many of its 60 frames a second the machine manages to draw, over so many seconds.</summary>
    public static IEnumerator<Wait> CoComputeAverageFpsInSecond(float second, Action<float> callback)
    {
        var (start, pictures) = (World.Time.FrameNumber, 0);
        var end = start + (long)(second * 60);
        while (World.Time.FrameNumber < end)
        {
            yield return Wait.Drawn;
            pictures++;
        }
        callback(pictures * 60f / (World.Time.FrameNumber - start));
    }

    private static QualityLevel CalculateQualityLevel(float averageFps)
    {
        var required = Loaders.GraphicDeviceSuggestData.Get()!;
        return averageFps >= required.AverageFpsHighRequired ? QualityLevel.High
            : averageFps >= required.AverageFpsMediumRequired ? QualityLevel.Medium : QualityLevel.Low;
    }
}
