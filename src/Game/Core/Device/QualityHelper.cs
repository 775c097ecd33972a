using System.Numerics;

namespace Eightfold;

/// <summary>As the player's settings keep it.</summary>
public enum QualityLevel { Default = -1, High, Medium, Low }

/// <summary>How many pixels the picture has: fewer are drawn faster.</summary>
public static class QualityHelper
{
    /// <summary>What was loaded for a battle has settled by then; and so long is looked.</summary>
    private const float SecondsToMeasure = 5;

    /// <summary>The level that holds now, chosen or not.</summary>
    public static QualityLevel Current =>
        (QualityLevel)PlayerLocalData.Instance.LevelGraphic is var level and (QualityLevel.High or QualityLevel.Low) ? level : QualityLevel.Medium;

    /// <summary>Applies a level and remembers it. The default is none to remember: it holds until the player or a measured battle chooses.</summary>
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
        PlayerLocalData.Instance.LevelGraphic = (int)qualityLevel;
        PlayerLocalData.Instance.Save();
    }

    /// <summary>In his first battle the picture gets as fine as this machine can draw it, until the player chooses.</summary>
    public static void ChooseQuality(this SceneComponent battle)
    {
        if (PlayerLocalData.Instance.LevelGraphic == (int)QualityLevel.Default)
            battle.StartDelayMethod(SecondsToMeasure, () => battle.Start(CoComputeAverageFpsInSecond(SecondsToMeasure, SetQualityLevelDefault)));
    }

    /// <summary>Chooses for a player who hasn't, by what was measured in a battle.</summary>
    public static void SetQualityLevelDefault(float averageFps) => SetQuality(CalculateQualityLevel(averageFps));

    /// <summary>How many of its 60 frames a second the machine manages to draw, over so many seconds.</summary>
    public static IEnumerator<Wait> CoComputeAverageFpsInSecond(float second, Action<float> callback)
    {
        var (start, pictures) = (World.Time.FrameNumber, 0);
        while (World.Time.FrameNumber < start + (long)(second * 60))
        {
            yield return Wait.Drawn;
            pictures++;
            // Behind others, or minimised, a window gets fewer than it could.
            if (!World.HasFocus) (start, pictures) = (World.Time.FrameNumber, 0);
        }
        callback(pictures * 60f / (World.Time.FrameNumber - start));
    }

    private static QualityLevel CalculateQualityLevel(float averageFps)
    {
        Log.Info($"averageFps {averageFps}");
        var required = GameLoaders.GraphicDeviceSuggestData.Get()!;
        return averageFps >= required.AverageFpsHighRequired ? QualityLevel.High
            : averageFps >= required.AverageFpsMediumRequired ? QualityLevel.Medium : QualityLevel.Low;
    }
}
