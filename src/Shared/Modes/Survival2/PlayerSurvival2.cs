using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's run in the survival event.</summary>
[StoredAs("PlayerSurvival2")]
public sealed class PlayerSurvival2 : ExpiringData, ISeasonRecord
{
    /// <summary>Value for full health in messages and saved data, which store health in ten-thousandths of the maximum.</summary>
    public const float FullHealth = 10000;

    /// <summary>Wave of the last checkpoint, after which the next run begins; 0 if there is none.</summary>
    [JsonProperty("0")]
    public int SavedWave { get; set; }

    /// <summary>Remaining health of the hero after <see cref="SavedWave"/>, in ten-thousandths.</summary>
    [JsonProperty("1")]
    public int SavedHealth { get; set; }

    [JsonProperty("2")]
    public int CostumeId { get; set; }

    /// <summary>Total time for all waves won so far, in seconds.</summary>
    [JsonProperty("3")]
    public long TotalClearTime { get; set; }

    /// <summary>Unused, but part of the saved format. The leaderboard contains the player's rank.</summary>
    [JsonProperty("5")]
    public int Rank { get; set; }

    /// <inheritdoc cref="Rank"/>
    [JsonProperty("6")]
    public int PreviousSeasonRank { get; set; }

    [JsonProperty("7")]
    public int HeroId { get; set; }

    /// <summary>Waves whose rewards were granted in this season.</summary>
    [JsonProperty("8")]
    public List<int> RewardedWaves { get; set; } = [];

    /// <summary>Ids of the cards that are currently offered.</summary>
    [JsonProperty("9")]
    public List<int> OfferedCardIds { get; set; } = [];

    [JsonProperty("10")]
    public long CurrentSeason { get; set; }

    /// <summary>Whether the player hasn't used up the latest chance to heal the hero by watching an ad.</summary>
    [JsonProperty("12")]
    public bool HasUnusedAdHealing { get; set; }

    /// <summary>Id of the chosen card by wave.</summary>
    [JsonProperty("13")]
    public Dictionary<int, int> ChosenCardIds { get; set; } = [];

    /// <summary>Last wave won in the current run, saved or not; 0 before the first victory.</summary>
    [JsonProperty("14")]
    public int LastWonWave { get; set; }

    /// <summary>Remaining health of the hero after <see cref="LastWonWave"/>, in ten-thousandths.</summary>
    [JsonProperty("15")]
    public int HealthAfterVictory { get; set; }

    /// <summary>Value of <see cref="TotalClearTime"/> at the last checkpoint.</summary>
    [JsonProperty("16")]
    public long SavedClearTime { get; set; }

    /// <summary>Highest wave won in this season, saved or not.</summary>
    [JsonProperty("17")]
    public int BestWave { get; set; }

    /// <summary>Total time for all waves up to <see cref="BestWave"/>.</summary>
    [JsonProperty("18")]
    public long BestTime { get; set; }

    /// <summary>Result for the season's leaderboard. The time is in seconds.</summary>
    [JsonIgnore]
    public (int Wave, long Time) BestResult => BestWave >= SavedWave ? (BestWave, BestTime) : (SavedWave, TotalClearTime);

    /// <summary>Wave that the offered cards belong to; 0 if there are none, or if their wave has to be won again.</summary>
    [JsonIgnore]
    public int OfferedWave => OfferedCardIds.Count == 0 ? 0 : LastWonWave > 0 ? LastWonWave : ChosenCardIds.ContainsKey(SavedWave) ? 0 : SavedWave;

    /// <summary>First wave of the next run.</summary>
    [JsonIgnore]
    public int StartWave => Math.Max(1, SavedWave + 1);

    [JsonIgnore]
    public int NextWave => LastWonWave + 1;

    [JsonIgnore]
    public float HealthFraction => (HealthAfterVictory > 0 ? HealthAfterVictory : SavedHealth) / FullHealth;

    /// <summary>Resets the progress. Each season is played with another hero.</summary>
    public void BeginSeason(EventRun season)
    {
        (HeroId, CostumeId) = (season.Season % PlayerHeroes.PlayableCount, -1);
        (PreviousSeasonRank, Rank) = (Rank, 0);
        (SavedWave, SavedHealth, TotalClearTime, HasUnusedAdHealing) = (0, (int)FullHealth, 0, false);
        RewardedWaves.Clear();
        OfferedCardIds.Clear();
        ChosenCardIds.Clear();
        (LastWonWave, HealthAfterVictory, SavedClearTime, BestWave, BestTime) = (0, 0, 0, 0, 0);
    }

    /// <summary>Selects one of the hero's festive costumes. Each season with the same hero uses another one.</summary>
    public void SelectCostume(ItemRecords costumes)
    {
        var festiveCostumes = costumes.All.Where(costume => costume.RequiredHeroId == HeroId && costume.Id != HeroId).ToList();
        if (festiveCostumes.Count > 0) CostumeId = festiveCostumes[(int)(CurrentSeason / PlayerHeroes.PlayableCount % festiveCostumes.Count)].Id;
    }

    /// <summary>Records a victory that isn't saved yet.</summary>
    public void RecordVictory(int wave, int health, long seconds)
    {
        (LastWonWave, HealthAfterVictory) = (wave, health);
        TotalClearTime += seconds;
        if (wave > BestWave || wave == BestWave && TotalClearTime < BestTime) (BestWave, BestTime) = (wave, TotalClearTime);
        if (!RewardedWaves.Contains(wave)) RewardedWaves.Add(wave);
    }

    /// <summary>Saves the progress at a checkpoint.</summary>
    public void SaveProgress()
    {
        (SavedHealth, SavedClearTime) = (HealthAfterVictory, TotalClearTime);
        SaveWave(LastWonWave);
    }

    /// <summary>Returns to the last checkpoint for a new run, with the health that was saved there. Cards that are still offered expire.</summary>
    public void Restart()
    {
        Abandon();
        OfferedCardIds.Clear();
    }

    /// <summary>Discards the unsaved progress of the current run. Cards that were offered at the last checkpoint can still be chosen.</summary>
    public void Abandon()
    {
        if (LastWonWave > 0 && LastWonWave != SavedWave)
        {
            OfferedCardIds.Clear();
            TotalClearTime = SavedClearTime;
        }
        (LastWonWave, HealthAfterVictory) = (0, 0);
    }

    /// <summary>Updates the checkpoint. After odd waves, the player can heal by watching an ad.</summary>
    public void SaveWave(int wave)
    {
        SavedWave = wave;
        HasUnusedAdHealing |= wave % 2 == 1;
    }

    public void AddBuffCard(int waveId, int cardId) => ChosenCardIds[waveId] = cardId;

    /// <summary>Returns the latest card, or -1 if there is none.</summary>
    public int GetNewestCardId() => ChosenCardIds.Count > 0 ? ChosenCardIds.MaxBy(entry => entry.Key).Value : -1;

    /// <param name="isNextWave">Whether the next wave is about to start. Otherwise, the result of the last one is shown.</param>
    public bool CanWatchAdToHeal(bool isNextWave)
    {
        if (SavedWave == 0 && LastWonWave == 0) return false;
        var wave = LastWonWave != 0 || !isNextWave ? LastWonWave : SavedWave;
        return HasUnusedAdHealing && wave % 2 == (isNextWave ? 1 : 0);
    }

    public void HealByAd(int health)
    {
        HasUnusedAdHealing = false;
        SavedHealth = health;
        if (LastWonWave > 0) HealthAfterVictory = health;
    }
}
