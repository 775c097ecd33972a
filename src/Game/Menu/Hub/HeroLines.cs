namespace Eightfold;

/// <summary>What heroes say when they stand around.</summary>
internal static class HeroLines
{
    private const int OwnLines = 6;

    private static readonly Queue<int> ToCome = [];
    private static int _speaker;

    /// <summary>
    /// One of the lines that all share, or of those that only this hero would say. He begins with
    /// what lies ahead, and has said them all before he repeats himself.
    /// </summary>
    public static string Draw(int heroId, int shared)
    {
        if (heroId != _speaker) ToCome.Clear();
        _speaker = heroId;
        if (ToCome.Count == 0)
        {
            XMathf.GetRandomListUnique(shared + OwnLines, 0, shared + OwnLines).ForEach(ToCome.Enqueue);
            if (TellNextFeature() is { } news) return news;
        }
        var line = ToCome.Dequeue();
        var key = line < shared ? $"mes_char_{line}" : $"mes_char_{heroId}_{line - shared}";
        // Better silence than the name of a line that nobody has written.
        return Localize.Has(key) ? key.Localize() : "";
    }

    /// <summary>What the next stages of the campaign open, and what is left once all are won; null between the two.</summary>
    private static string? TellNextFeature()
    {
        if (MapLevelManager.Campaign.IsAllCompleted) return "mes_campaign_over".Localize();
        var next = Loaders.FeatureRequiredConfigAsset.Get()!.FeatureRequireds
            .Where(row => row.StageRequired > 0 && DataAccountPlayer.PlayerCampaign?.IsPassStage(row.StageRequired) == false).MinBy(row => row.StageRequired);
        if (next is null) return null;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(next.StageRequired);
        return difficulty == DifficultLevel.Normal ? UtilityGame.Format("mes_ahead".Localize(), map, stage, ModuleUIUnlockFeature.NameOf(next.Feature)) : null;
    }
}
