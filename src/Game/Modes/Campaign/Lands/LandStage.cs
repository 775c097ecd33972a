namespace Eightfold;

/// <summary>Stage of a land. An integer converts implicitly to the campaign stage with this id.</summary>
/// <param name="Id">World, difficulty, map and stage number combined into one id. The same id exists in each land.</param>
public readonly record struct LandStage(Land Land, int Id)
{
    /// <summary>Requirements, quests and rewards; null if the stage doesn't exist.</summary>
    public StageDefinition? Rules => Land.FindStage(Id, PlayerContext.Local);

    /// <summary>The stage's enemies; null if it has none.</summary>
    public StageSpawn? Waves => Land.WavesOf(Id);

    /// <summary>Selects this stage for the battle scene that is loaded next.</summary>
    public void SelectForBattle(long battleId) => BattleParameters.Instance.PrepareStage(Land, Id, battleId, Rules!.MapOverride);

    public static implicit operator LandStage(int fullStageId) => new(Land.Campaign, fullStageId);
}
