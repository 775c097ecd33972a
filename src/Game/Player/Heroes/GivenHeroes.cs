namespace Eightfold;

/// <summary>Some battles aren't fought by the player's own heroes: they are as strong as the game wants them.</summary>
public static class GivenHeroes
{
    /// <summary>Null where the player's own heroes fight.</summary>
    public static PlayerHero? Of(TypeMode typeMode) => typeMode switch
    {
        TypeMode.TutorialMode => Preset("conf/tutorial/tutorial_hero")?.GetPlayerHero(heroId: 0, skinId: -1),
        TypeMode.Survival2Mode => OfSeason(),
        _ => null,
    };

    /// <summary>The season names him.</summary>
    private static PlayerHero? OfSeason() =>
        DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.SURVIVAL2) is { } season && season.IsInTime()
        && DataAccountPlayer.PlayerSurvival2 is { } run
            ? Preset($"conf/survival2/info/fight_stat_{season.DataId}")?.GetPlayerHero(run.HeroId, run.SkinId)
            : null;

    private static SerializePlayerHero? Preset(string table) => World.Assets.Get<SerializePlayerHero>(table);
}
