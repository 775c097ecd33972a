namespace Eightfold;

/// <summary>Chooses what a hero says in a menu.</summary>
internal static class HeroLines
{
    private const int OwnLines = 6;

    private static readonly Queue<int> ToCome = [];
    private static int _speaker;

    /// <summary>
    /// Returns a random line: one that all heroes share, or one of this hero's own. Each series begins with a hint at
    /// the next feature, if there is one, and uses every line once.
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
        // A missing text gives an empty line instead of showing its key.
        return Localize.Has(key) ? key.Localize() : "";
    }

    /// <summary>Tells which stage unlocks the next feature, or that the campaign is completed. Null if there is nothing to tell.</summary>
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
