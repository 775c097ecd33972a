namespace Eightfold;

/// <summary>A stage of a land. A number alone is one of the campaign.</summary>
/// <param name="Id">Its full number: all lands number theirs alike.</param>
public readonly record struct LandStage(Land Land, int Id)
{
    /// <summary>What it asks and gives; null where there is none.</summary>
    public StageReward? Rules => Land.StageOf(Id, PlayerContext.Local);

    /// <summary>Who waits there.</summary>
    public StageSpawn? Waves => Land.WavesOf(Id);

    /// <summary>The next battle is fought there.</summary>
    public void HandOver(long battleId) => DataSceneManager.Instance.SaveStage(Land, Id, battleId, Rules!.MapOverride);

    public static implicit operator LandStage(int fullStageId) => new(Land.Campaign, fullStageId);
}
