namespace Eightfold;

/// <summary>Chooses what a hero says in a menu.</summary>
internal static class HeroSpeechLines
{
    private const int LinesPerHero = 6;

    private static readonly Queue<int> RemainingLines = [];
    private static int _lastHeroId;

    /// <summary>
    /// Returns a random line: one that all heroes share, or one of this hero's own. No line is repeated until all have
    /// been used. Each round begins with a hint at the next feature, if there is one.
    /// </summary>
    public static string NextLine(int heroId, int sharedLineCount)
    {
        if (heroId != _lastHeroId) RemainingLines.Clear();
        _lastHeroId = heroId;
        if (RemainingLines.Count == 0)
        {
            ValueUtils.GetUniqueRandomNumbers(sharedLineCount + LinesPerHero, 0, sharedLineCount + LinesPerHero).ForEach(RemainingLines.Enqueue);
            if (DescribeNextFeature() is { } hint) return hint;
        }
        var line = RemainingLines.Dequeue();
        var key = line < sharedLineCount ? $"mes_char_{line}" : $"mes_char_{heroId}_{line - sharedLineCount}";
        // A missing text gives an empty line instead of showing its key.
        return Localize.Has(key) ? key.Localize() : "";
    }

    /// <summary>Tells which stage unlocks the next feature, or that the campaign is completed. Null if there is nothing to tell.</summary>
    private static string? DescribeNextFeature()
    {
        if (MapLevelManager.Campaign.IsAllCompleted) return "mes_campaign_over".Localize();
        var next = AssetPaths.FeatureRequirements.Get()!.Requirements
            .Where(row => row.RequiredStageId > 0 && DataAccountPlayer.PlayerCampaign?.HasClearedStage(row.RequiredStageId) == false)
            .MinBy(row => row.RequiredStageId);
        if (next is null) return null;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(next.RequiredStageId);
        return difficulty == DifficultyLevel.Normal ? UtilityGame.Format("mes_ahead".Localize(), map, stage, NewFeaturePopup.NameOf(next.Feature)) : null;
    }
}
