namespace Eightfold;

/// <summary>The one or two heroes of one side in a battle, and which of them is on the field.</summary>
public sealed class CharacterInfoPlay
{
    /// <summary>In the same order as in <see cref="DataPlay"/>.</summary>
    public List<PlayerController> Controllers { get; } = [];

    public DataUserPlay DataPlay { get; set; } = new();

    public int IndexCurrent { get; set; }

    public int OtherIndex => IndexCurrent == 0 ? 1 : 0;

    public PlayerController CurrentController => Controllers[IndexCurrent];

    public PlayerController OtherController => Controllers[OtherIndex];

    public PlayerHero CurrentDataHero => DataPlay.ListPlayerHero[IndexCurrent];

    public int GetHeroId(int index) => DataPlay.ListPlayerHero[index].HeroId;

    public int NumberAlive => Controllers.Count(hero => !hero.State.IsDead);

    /// <summary>Whether there are two heroes and both are alive.</summary>
    public bool CanSwitch => Controllers.Count > 1 && NumberAlive > 1;

    /// <summary>Whether another hero can replace the one on the field, who has just died.</summary>
    public bool CanSwitchOnDie => Controllers.Count > 1 && NumberAlive > 0;
}
