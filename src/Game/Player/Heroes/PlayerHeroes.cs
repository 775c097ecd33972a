using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The heroes that the account owns, and who fights in which mode.</summary>
public sealed class PlayerHeroes : IRewardReceiver, ICostDeduct
{
    /// <summary>Always in the order of their ids.</summary>
    [JsonProperty("0")]
    public List<PlayerHero> Heroes { get; set; } = [];

    [JsonProperty("1")]
    public int SelectedHero { get; set; }

    /// <summary>Hero ids by <see cref="TypeMode"/>.</summary>
    [JsonProperty("2")]
    public Dictionary<int, List<int>> Formation { get; set; } = [];

    public PlayerHero? GetPlayerHero(int heroId) => Heroes.Find(hero => hero.HeroId == heroId);

    public PlayerHero? GetCurrentHero() => GetPlayerHero(SelectedHero);

    public void SetCurrentHero(int heroId) => SelectedHero = heroId;

    public bool IsUnlock(int heroId) => GetPlayerHero(heroId) is not null;

    /// <summary>The heroes that fight in a mode, in their order.</summary>
    public List<PlayerHero> GetFormation(TypeMode typeMode) => throw new NotImplementedException();

    public void AddResource(Resource resource) => throw new NotImplementedException();

    public void SubResource(Resource resource) => throw new NotImplementedException();
}
