namespace Eightfold;

/// <summary>Starts any campaign stage or tower boss, with two heroes of the required strength.</summary>
public sealed class StageSelectPage : SceneComponent
{
    /// <summary>Stage whose enemy level the tower bosses get: the last stage of the first world.</summary>
    private const int TowerBossMapId = 3, TowerBossStageId = 10;

    private static int _heroId;
    private static DifficultyLevel _difficulty = DifficultyLevel.Normal;

    /// <summary>Whether the battle starts at the last arena.</summary>
    private static bool _startsAtLastArena;

    private static int[] TeamHeroIds => [_heroId, (_heroId + 1) % PlayerHeroes.PlayableCount];

    /// <summary>Parent of the rows, one for each map.</summary>
    [FromTemplate] private Transform Chapters { get; set; } = null!;
    /// <summary>Template for a row with the stages of a map.</summary>
    [FromTemplate] private Template Chapter { get; set; } = null!;
    /// <summary>Template for a stage's button.</summary>
    [FromTemplate] private Template Stage { get; set; } = null!;
    [FromTemplate] private Text Difficulty { get; set; } = null!;
    [FromTemplate] private Text Hero { get; set; } = null!;
    [FromTemplate] private Text StartPoint { get; set; } = null!;

    /// <summary>Called by the button: selects the next difficulty.</summary>
    public void ChooseDifficulty()
    {
        _difficulty = _difficulty == DifficultyLevel.Nightmare ? DifficultyLevel.Normal : _difficulty + 1;
        UpdateLabels();
    }

    /// <summary>Called by the button: selects the next hero.</summary>
    public void ChooseHero()
    {
        _heroId = (_heroId + 1) % PlayerHeroes.PlayableCount;
        UpdateLabels();
    }

    /// <summary>Called by the button: toggles between the first and the last arena as the start.</summary>
    public void ToggleStartPoint()
    {
        _startsAtLastArena = !_startsAtLastArena;
        UpdateLabels();
    }

    protected override void OnFirstFrame()
    {
        var config = AssetPaths.CampaignConfig.Get()!;
        foreach (var world in (ReadOnlySpan<int>)[1, 2])
            foreach (var map in config.GetMaps(world, DifficultyLevel.Normal))
            {
                var row = AddRow($"{map}", $"map_name_{map}".Localize());
                foreach (var stage in config.GetStages(map, DifficultyLevel.Normal).Select(stage => CampaignHelper.ExpandFullStageId(stage).StageId))
                    AddChoice(row, $"{stage}", $"{map}-{stage}",
                        () => StageLauncher.StartStage(CampaignHelper.GetFullStageId(map, stage, _difficulty, world), TeamHeroIds, _startsAtLastArena));
            }
        var tower = AddRow("tower", "Tower");
        foreach (var (boss, mapName) in StageLauncher.TowerBossMaps)
            AddChoice(tower, $"{boss}", mapName.Split('_')[^1],
                () => StageLauncher.StartTowerBoss(boss, CampaignHelper.GetFullStageId(TowerBossMapId, TowerBossStageId, _difficulty, world: 1), TeamHeroIds));
        UpdateLabels();
    }

    private Transform AddRow(string name, string label)
    {
        var row = Chapter.Create(Chapters);
        row.Name = name;
        row.Child("name")!.Get<Text>()!.Content = label;
        return row.Child("stages")!.Transform;
    }

    private void AddChoice(Transform row, string name, string label, Action start)
    {
        var button = Stage.Create(row);
        button.Name = name;
        button.Child("label")!.Get<Text>()!.Content = label;
        button.Get<Button>()!.Clicked.Add(_ => start());
    }

    private void UpdateLabels()
    {
        Difficulty.Content = UtilityGame.GetDifficultyName(_difficulty);
        Hero.Content = HeroProfile.Of(_heroId).GetLocalizedName();
        StartPoint.Content = _startsAtLastArena ? "Last arena" : "Beginning";
    }
}
