using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's run through the waves of the survival event.</summary>
[StoredAs("PlayerSurvival2")]
public sealed class PlayerSurvival2 : BaseDataScheduler, ISeasonRecord
{
    /// <summary>Health travels in ten-thousandths.</summary>
    public const float FullHealth = 10000;

    /// <summary>The last one that is saved as won.</summary>
    [JsonProperty("0")]
    public int SavedWave { get; set; }

    [JsonProperty("1")]
    public int SavedHealth { get; set; }

    [JsonProperty("2")]
    public int SkinId { get; set; }

    [JsonProperty("3")]
    public long TotalClearTime { get; set; }

    [JsonProperty("5")]
    public int Rank { get; set; }

    [JsonProperty("6")]
    public int PreviousSeasonRank { get; set; }

    [JsonProperty("7")]
    public int HeroId { get; set; }

    [JsonProperty("8")]
    public List<int> RewardClaimed { get; set; } = [];

    /// <summary>The cards to choose from.</summary>
    [JsonProperty("9")]
    public List<int> ChoosingBuffCard { get; set; } = [];

    [JsonProperty("10")]
    public long CurrentSeason { get; set; }

    [JsonProperty("12")]
    public bool CanRegenByAd { get; set; }

    /// <summary>The chosen card, by wave.</summary>
    [JsonProperty("13")]
    public Dictionary<int, int> BuffCardMap { get; set; } = [];

    /// <summary>The last one won since the run began behind what is saved; 0 before the first.</summary>
    [JsonProperty("14")]
    public int WonWave { get; set; }

    /// <summary>What was left of the hero then.</summary>
    [JsonProperty("15")]
    public int WonHealth { get; set; }

    /// <summary>The part of <see cref="TotalClearTime"/> that is saved.</summary>
    [JsonProperty("16")]
    public long SavedTime { get; set; }

    /// <summary>The last wave that was ever won in this season, saved or not.</summary>
    [JsonProperty("17")]
    public int BestWave { get; set; }

    /// <summary>What all waves up to it have taken.</summary>
    [JsonProperty("18")]
    public long BestTime { get; set; }

    /// <summary>What counts in the season.</summary>
    [JsonIgnore]
    public (int Wave, long Time) Best => BestWave >= SavedWave ? (BestWave, BestTime) : (SavedWave, TotalClearTime);

    /// <summary>That the cards to choose from belong to; 0 when there are none, or their wave has to be won again.</summary>
    [JsonIgnore]
    public int OfferedWave => ChoosingBuffCard.Count == 0 ? 0 : WonWave > 0 ? WonWave : BuffCardMap.ContainsKey(SavedWave) ? 0 : SavedWave;

    /// <summary>The one to play.</summary>
    [JsonIgnore]
    public int Wave => Math.Max(1, SavedWave + 1);

    [JsonIgnore]
    public int NextWave => WonWave + 1;

    [JsonIgnore]
    public float HealthPercent => (WonHealth > 0 ? WonHealth : SavedHealth) / FullHealth;

    /// <summary>Each season is fought with another hero.</summary>
    public void BeginSeason(EventTime season)
    {
        (HeroId, SkinId) = (season.Season % PlayerHeroes.Number, -1);
        (PreviousSeasonRank, Rank) = (Rank, 0);
        (SavedWave, SavedHealth, TotalClearTime, CanRegenByAd) = (0, (int)FullHealth, 0, false);
        RewardClaimed.Clear();
        ChoosingBuffCard.Clear();
        BuffCardMap.Clear();
        (WonWave, WonHealth, SavedTime, BestWave, BestTime) = (0, 0, 0, 0, 0);
    }

    /// <summary>In one of the hero's festive costumes: in another each time that the season is his.</summary>
    public void Dress(ItemRecords costumes)
    {
        var wardrobe = costumes.All.Where(costume => costume.HeroLimit == HeroId && costume.Id != HeroId).ToList();
        if (wardrobe.Count > 0) SkinId = wardrobe[(int)(CurrentSeason / PlayerHeroes.Number % wardrobe.Count)].Id;
    }

    /// <summary>A wave is won, for now.</summary>
    public void Win(int wave, int health, long seconds)
    {
        (WonWave, WonHealth) = (wave, health);
        TotalClearTime += seconds;
        if (wave > BestWave || wave == BestWave && TotalClearTime < BestTime) (BestWave, BestTime) = (wave, TotalClearTime);
        if (!RewardClaimed.Contains(wave)) RewardClaimed.Add(wave);
    }

    /// <summary>What is won is won for good.</summary>
    public void Save()
    {
        (SavedHealth, SavedTime) = (WonHealth, TotalClearTime);
        SaveWave(WonWave);
    }

    /// <summary>It begins anew behind what is saved, with the health that was left there.</summary>
    public void Restart()
    {
        Leave();
        ChoosingBuffCard.Clear();
    }

    /// <summary>Nobody goes on with it. Cards of a wave that is saved can still be chosen.</summary>
    public void Leave()
    {
        if (WonWave > 0 && WonWave != SavedWave)
        {
            ChoosingBuffCard.Clear();
            TotalClearTime = SavedTime;
        }
        (WonWave, WonHealth) = (0, 0);
    }

    /// <summary>Every other wave lets the player heal by an advert.</summary>
    public void SaveWave(int wave)
    {
        SavedWave = wave;
        CanRegenByAd |= wave % 2 == 1;
    }

    public void AddBuffCard(int waveId, int cardId) => BuffCardMap[waveId] = cardId;

    /// <summary>-1 before the first.</summary>
    public int GetNewestCardId() => BuffCardMap.Count > 0 ? BuffCardMap.MaxBy(entry => entry.Key).Value : -1;

    public bool CanWatchAdToRegen(bool isNextWave)
    {
        if (SavedWave == 0 && WonWave == 0) return false;
        var wave = WonWave != 0 || !isNextWave ? WonWave : SavedWave;
        return CanRegenByAd && wave % 2 == (isNextWave ? 1 : 0);
    }

    public void OnWatchAdRegenHealthSuccess(int newRemainHealth)
    {
        CanRegenByAd = false;
        SavedHealth = newRemainHealth;
        if (WonWave > 0) WonHealth = newRemainHealth;
    }
}
