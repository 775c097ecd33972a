namespace Eightfold;

/// <summary>The player's one or two heroes in a battle, and who of them is on the field.</summary>
public sealed class CharacterInfoPlay
{
    /// <summary>In the order of <see cref="DataPlay"/>.</summary>
    public List<PlayerController> Controllers { get; } = [];

    public DataUserPlay DataPlay { get; set; } = new();

    public int IndexCurrent { get; set; }

    public int OtherIndex => IndexCurrent == 0 ? 1 : 0;

    public PlayerController CurrentController => Controllers[IndexCurrent];

    public PlayerController OtherController => Controllers[OtherIndex];

    public PlayerHero CurrentDataHero => DataPlay.ListPlayerHero[IndexCurrent];

    public int GetHeroId(int index) => DataPlay.ListPlayerHero[index].HeroId;

    public int NumberAlive => Controllers.Count(hero => !hero.State.IsDead);

    /// <summary>Both have to live.</summary>
    public bool CanSwitch => Controllers.Count > 1 && NumberAlive > 1;

    /// <summary>The one on the field has fallen.</summary>
    public bool CanSwitchOnDie => Controllers.Count > 1 && NumberAlive > 0;
}
