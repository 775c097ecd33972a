namespace Eightfold;

/// <summary>Heroes with preset levels and skills, for modes that aren't played with the player's own heroes.</summary>
public static class PresetHeroes
{
    /// <summary>Returns the preset hero of a mode; null if the mode is played with the player's own heroes.</summary>
    public static PlayerHero? ForMode(TypeMode typeMode) => typeMode switch
    {
        TypeMode.TutorialMode => LoadPreset("conf/tutorial/tutorial_hero")?.CreateHero(heroId: 0, GetRandomCostumeId(heroId: 0)),
        TypeMode.Survival2Mode => GetSeasonHero(),
        _ => null,
    };

    /// <summary>Random costume from the shop for this hero; −1 if there is none.</summary>
    public static int GetRandomCostumeId(int heroId)
    {
        var costumes = AssetPaths.CostumePacks.Get()!.Packs.SelectMany(pack => pack.Rewards)
            .Where(reward => reward.Type == ResourceType.Costume && ItemRecords.Find(ResourceType.Costume, reward.Id)?.RequiredHeroId == heroId).ToList();
        return costumes.Count > 0 ? costumes[RandNumber.Random(0, costumes.Count)].Id : -1;
    }

    /// <summary>Hero of the current Survival 2 season; null while none is running.</summary>
    private static PlayerHero? GetSeasonHero() =>
        DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.SURVIVAL2) is { } season && season.IsRunning()
        && DataAccountPlayer.PlayerSurvival2 is { } run
            ? LoadPreset($"conf/survival2/info/fight_stat_{season.DataId}")?.CreateHero(run.HeroId, run.CostumeId)
            : null;

    private static HeroPreset? LoadPreset(string table) => World.Assets.Get<HeroPreset>(table);
}
