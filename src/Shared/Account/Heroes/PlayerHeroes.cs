using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The heroes that the account owns, and who fights in which mode.</summary>
[StoredAs("PlayerHeroes")]
public sealed class PlayerHeroes
{
    /// <summary>Experience for whoever is the main hero.</summary>
    public const int MainHero = -1;

    /// <summary>How many there are to play; their ids begin with 0.</summary>
    public const int Number = 8;

    /// <summary>So many fight on one side, one after the other.</summary>
    private const int TeamSize = 2;

    private const int FirstHero = 0;

    /// <summary>Always in the order of their ids.</summary>
    [JsonProperty("0")]
    public List<PlayerHero> Heroes { get; set; } = [];

    [JsonProperty("1")]
    public int SelectedHero { get; set; }

    /// <summary>Hero ids by mode.</summary>
    [JsonProperty("2")]
    public Dictionary<TypeMode, List<int>> Formation { get; set; } = [];

    public PlayerHero? GetPlayerHero(int heroId) => Heroes.Find(hero => hero.HeroId == heroId);

    public PlayerHero? GetCurrentHero() => GetPlayerHero(SelectedHero);

    public void SetCurrentHero(int heroId) => SelectedHero = heroId;

    public bool IsUnlock(int heroId) => GetPlayerHero(heroId) is not null;

    /// <summary>Whether these can fight together: the player has them all, and nobody comes twice.</summary>
    public bool IsTeam(List<int> heroIds) => heroIds.Count <= TeamSize && heroIds.Distinct().Count() == heroIds.Count && heroIds.TrueForAll(IsUnlock);

    public List<int> GetAllOwnedHeroesId() => Heroes.ConvertAll(hero => hero.HeroId);

    /// <summary>By the place in the list; -1 for one that is empty.</summary>
    public int GetHeroId(int index) => Heroes.ElementAtOrDefault(index)?.HeroId ?? -1;

    public int GetMaxHeroId() => Heroes.Count > 0 ? Heroes[^1].HeroId : 0;

    /// <summary>In the order of the ids; who isn't owned is left out.</summary>
    public List<PlayerHero> GetListHero(List<int> heroIds) => [.. heroIds.Select(GetPlayerHero).OfType<PlayerHero>()];

    /// <summary>Those that the player chose for it, or the first hero.</summary>
    public List<PlayerHero> GetOwnFormation(TypeMode typeMode) =>
        GetListHero(Formation.GetValueOrDefault(typeMode) is { Count: > 0 } chosen ? chosen : [FirstHero]);

    public void AddOrReplaceFormation(TypeMode typeMode, List<int> heroIds) => Formation[typeMode] = heroIds;

    /// <summary>The pet of that number, if a hero has it with him.</summary>
    public Pet? GetPet(int petUId) => Heroes.Select(hero => hero.GetPet(petUId)).FirstOrDefault(pet => pet is not null);

    public void AddHero(PlayerHero hero)
    {
        Heroes.Add(hero);
        Heroes.Sort();
    }

    /// <summary>Takes a hero away, also from all formations; the first hero stands in for who was alone.</summary>
    public void SubHero(int heroId)
    {
        Heroes.RemoveAll(hero => hero.HeroId == heroId);
        if (SelectedHero == heroId) SelectedHero = 0;
        foreach (var formation in Formation.Values)
            if (formation.Remove(heroId) && formation.Count == 0) formation.Add(FirstHero);
    }

    /// <summary>Run once after the record has come.</summary>
    internal void Init()
    {
        Heroes.Sort();
        foreach (var hero in Heroes) hero.OldLevel = hero.Level;
    }
}
