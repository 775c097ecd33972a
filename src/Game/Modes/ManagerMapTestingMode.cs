using System.Numerics;

namespace Eightfold;

/// <summary>Any map, for developers to walk about in. Nobody waits there but whom they call; nothing is won, and nobody stays down.</summary>
public sealed class ManagerMapTestingMode : ManagerModeBase
{
    private const float SecondsToRevival = 0.6f;

    /// <summary>Who is to be tried there, whether or not the player has him; -1 for the player's heroes.</summary>
    public int HeroId { get; set; } = -1;

    protected override StageSpawn? Waves => null;

    public override void ReplayGame() => Leave(SceneManager.Instance.CurrentScene);

    protected override void OnCreated()
    {
        // The scene can also be tried by itself.
        if (HandOver.Map is null || HeroId >= 0) HandOver.SaveDataMapTest("Arena_1");
        if (HeroId >= 0) HandOver.UserPlayData = new DataUserPlay { ListPlayerHero = [Guest(HeroId)] };
        base.OnCreated();
    }

    protected override bool? Judge(bool isTimeOver) => null;

    protected override void WinGame() => GoOnPlaying();

    protected override void LoseGame() => GoOnPlaying();

    /// <summary>The player's own, or one who has just come: no record of the account is touched.</summary>
    private static PlayerHero Guest(int heroId)
    {
        if (DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) is { } own) return own;
        var hero = new PlayerHero(heroId);
        hero.LearnSkills(SkillConfig.Instance);
        return hero;
    }

    private void GoOnPlaying()
    {
        foreach (var enemy in Enemies)
            if (!enemy.State.IsDead) enemy.OnDead(Vector3.Zero);
        After(Wait.RealSeconds(SecondsToRevival), () => RevivePlayer(1));
    }
}
