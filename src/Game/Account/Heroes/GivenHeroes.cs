namespace Eightfold;

/// <summary>Some battles aren't fought by the player's own heroes: they are as strong as the game wants them.</summary>
public static class GivenHeroes
{
    /// <summary>Null where the player's own heroes fight.</summary>
    public static PlayerHero? Of(TypeMode typeMode) => typeMode switch
    {
        TypeMode.TutorialMode => Preset("conf/tutorial/tutorial_hero")?.GetPlayerHero(heroId: 0, GetRandomHeroSkinId(heroId: 0)),
        TypeMode.Survival2Mode => OfSeason(),
        _ => null,
    };

    /// <summary>One of the costumes that the shop has for him; -1 when there is none.</summary>
    public static int GetRandomHeroSkinId(int heroId)
    {
        var costumes = Loaders.ShopCostumeData.Get()!.Packs.SelectMany(pack => pack.Rewards)
            .Where(reward => reward.Type == TypeResources.Costume && ItemRecords.Find(TypeResources.Costume, reward.Id)?.RequiredHeroId == heroId).ToList();
        return costumes.Count > 0 ? costumes[RandNumber.Random(0, costumes.Count)].Id : -1;
    }

    /// <summary>The season names him.</summary>
    private static PlayerHero? OfSeason() =>
        DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.SURVIVAL2) is { } season && season.IsInTime()
        && DataAccountPlayer.PlayerSurvival2 is { } run
            ? Preset($"conf/survival2/info/fight_stat_{season.DataId}")?.GetPlayerHero(run.HeroId, run.SkinId)
            : null;

    private static SerializePlayerHero? Preset(string table) => World.Assets.Get<SerializePlayerHero>(table);
}
