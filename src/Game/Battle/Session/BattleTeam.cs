namespace Eightfold;

/// <summary>The one or two heroes of one side in a battle, and which of them is on the field.</summary>
public sealed class BattleTeam
{
    /// <summary>The heroes' units, in the same order as the account data in <see cref="Data"/>.</summary>
    public List<PlayerController> Heroes { get; } = [];

    public TeamData Data { get; set; } = new();

    public int CurrentIndex { get; set; }

    public int OtherIndex => CurrentIndex == 0 ? 1 : 0;

    public PlayerController CurrentHero => Heroes[CurrentIndex];

    public PlayerController OtherHero => Heroes[OtherIndex];

    public PlayerHero CurrentHeroData => Data.Heroes[CurrentIndex];

    public int GetHeroId(int index) => Data.Heroes[index].HeroId;

    public int AliveCount => Heroes.Count(hero => !hero.State.IsDead);

    /// <summary>Whether there are two heroes and both are alive.</summary>
    public bool CanSwitch => Heroes.Count > 1 && AliveCount > 1;

    /// <summary>Whether another hero can replace the one on the field, who has just died.</summary>
    public bool CanReplaceDeadHero => Heroes.Count > 1 && AliveCount > 0;
}
