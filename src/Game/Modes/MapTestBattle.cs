using System.Numerics;

namespace Eightfold;

/// <summary>Test battle on any map, for developers. Enemies come only on demand. The battle never ends, and fallen heroes are revived.</summary>
public sealed class MapTestBattle : ManagerModeBase
{
    private const float ReviveDelaySeconds = 0.6f;

    /// <summary>Hero to test, even if the player doesn't own him. −1 uses the player's team.</summary>
    public int HeroId { get; set; } = -1;

    protected override StageSpawn? Waves => null;

    public override void Restart() => Leave(SceneManager.Instance.CurrentScene);

    protected override void OnCreated()
    {
        // Default map, if a developer has started the scene directly or chosen a hero to test.
        if (BattleParameters.Map is null || HeroId >= 0) BattleParameters.PrepareTestMap("Arena_1");
        if (HeroId >= 0) BattleParameters.PlayerTeam = new TeamData { Heroes = [GetTestHero(HeroId)] };
        base.OnCreated();
    }

    protected override bool? GetOutcome(bool isTimeOver) => null;

    protected override void OnWon() => KillEnemiesAndReviveHeroes();

    protected override void OnLost() => KillEnemiesAndReviveHeroes();

    /// <summary>Returns the player's own hero, or a temporary one on level 1. The account isn't changed.</summary>
    private static PlayerHero GetTestHero(int heroId)
    {
        if (DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) is { } own) return own;
        var hero = new PlayerHero(heroId);
        hero.LearnUnlockedSkills(SkillConfig.Instance);
        return hero;
    }

    private void KillEnemiesAndReviveHeroes()
    {
        foreach (var enemy in Enemies)
            if (!enemy.State.IsDead) enemy.OnDead(Vector3.Zero);
        After(Wait.RealSeconds(ReviveDelaySeconds), () => ReviveHeroes(1));
    }
}
