using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Heroes owned by the account, and the formation for each mode.</summary>
[StoredAs("PlayerHeroes")]
public sealed class PlayerHeroes
{
    /// <summary>Hero id that stands for the selected hero in experience rewards.</summary>
    public const int SelectedHeroAlias = -1;

    /// <summary>Number of playable heroes. Their ids begin with 0.</summary>
    public const int PlayableCount = 8;

    /// <summary>Id of Dera Zududed, the only hero with a pass and quests of her own.</summary>
    public const int DeraZududedId = 7;

    /// <summary>Maximum heroes in a team. They fight one after the other.</summary>
    private const int MaxTeamSize = 2;

    private const int FirstHeroId = 0;

    /// <summary>Always sorted by id.</summary>
    [JsonProperty("0")]
    public List<PlayerHero> Heroes { get; set; } = [];

    [JsonProperty("1")]
    public int SelectedHeroId { get; set; }

    /// <summary>Hero ids by mode.</summary>
    [JsonProperty("2")]
    public Dictionary<TypeMode, List<int>> Formations { get; set; } = [];

    public PlayerHero? GetPlayerHero(int heroId) => Heroes.Find(hero => hero.HeroId == heroId);

    public PlayerHero? GetSelectedHero() => GetPlayerHero(SelectedHeroId);

    public void SelectHero(int heroId) => SelectedHeroId = heroId;

    public bool IsUnlocked(int heroId) => GetPlayerHero(heroId) is not null;

    /// <summary>Whether these heroes make a valid team: not too many, all owned, without duplicates.</summary>
    public bool IsValidTeam(List<int> heroIds) => heroIds.Count <= MaxTeamSize && heroIds.Distinct().Count() == heroIds.Count && heroIds.TrueForAll(IsUnlocked);

    public List<int> GetOwnedHeroIds() => Heroes.ConvertAll(hero => hero.HeroId);

    /// <summary>Id of the hero at an index of the list; −1 if there is none.</summary>
    public int GetHeroId(int index) => Heroes.ElementAtOrDefault(index)?.HeroId ?? -1;

    public int GetMaxHeroId() => Heroes.Count > 0 ? Heroes[^1].HeroId : 0;

    /// <summary>Owned heroes with these ids, in the given order.</summary>
    public List<PlayerHero> GetHeroes(List<int> heroIds) => [.. heroIds.Select(GetPlayerHero).OfType<PlayerHero>()];

    /// <summary>Heroes that the player has chosen for a mode. Falls back to the first hero.</summary>
    public List<PlayerHero> GetOwnFormation(TypeMode typeMode) =>
        GetHeroes(Formations.GetValueOrDefault(typeMode) is { Count: > 0 } chosen ? chosen : [FirstHeroId]);

    public void SetFormation(TypeMode typeMode, List<int> heroIds) => Formations[typeMode] = heroIds;

    /// <summary>Finds a pet that accompanies a hero, by its unique id.</summary>
    public Pet? GetPet(int petUId) => Heroes.Select(hero => hero.GetPet(petUId)).FirstOrDefault(pet => pet is not null);

    public void AddHero(PlayerHero hero)
    {
        Heroes.Add(hero);
        Heroes.Sort();
    }

    /// <summary>Removes a hero from the account and all formations. A formation left empty gets the first hero.</summary>
    public void RemoveHero(int heroId)
    {
        Heroes.RemoveAll(hero => hero.HeroId == heroId);
        if (SelectedHeroId == heroId) SelectedHeroId = 0;
        foreach (var formation in Formations.Values)
            if (formation.Remove(heroId) && formation.Count == 0) formation.Add(FirstHeroId);
    }

    /// <summary>Called once after the record was received.</summary>
    internal void Init()
    {
        Heroes.Sort();
        foreach (var hero in Heroes) hero.PreviousLevel = hero.Level;
    }
}
