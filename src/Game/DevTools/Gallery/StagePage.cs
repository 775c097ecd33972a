/*
 * Lists the maps of worlds 1 and 2 as rows with a button per stage, and starts the clicked stage
 * with the chosen settings. The three Choose methods change static fields and then call Write to
 * refresh the labels. Play reads the same fields at the moment of the click, so the buttons
 * needn't be rebuilt after a change.
 */
namespace Eightfold;

/// <summary>Leads into every stage of the campaign, with two heroes who are as strong as it asks for.</summary>
public sealed class StagePage : SceneComponent
{
    private const int Heroes = 8;

    /// <summary>
    /// The choices are static, so they outlast this page and are still set when it is created
    /// again.
    /// </summary>
    private static int _hero;
    private static DifficultLevel _difficulty = DifficultLevel.Normal;
    private static bool _isLastArena;

    [FromTemplate] private Transform Chapters { get; set; } = null!;
    [FromTemplate] private Template Chapter { get; set; } = null!;
    [FromTemplate] private Template Stage { get; set; } = null!;
    [FromTemplate] private Text Difficulty { get; set; } = null!;
    [FromTemplate] private Text Hero { get; set; } = null!;
    [FromTemplate] private Text Begin { get; set; } = null!;

    public void ChooseDifficulty()
    {
        // Steps through the enum by adding 1 and wraps from Nightmare to Normal, so the levels
        // between them must have consecutive values.
        _difficulty = _difficulty == DifficultLevel.Nightmare ? DifficultLevel.Normal : _difficulty + 1;
        Write();
    }

    public void ChooseHero()
    {
        _hero = (_hero + 1) % Heroes;
        Write();
    }

    public void ChooseBegin()
    {
        _isLastArena = !_isLastArena;
        Write();
    }

    protected override void OnFirstFrame()
    {
        var config = Loaders.CampaignConfig.Get()!;
        foreach (var world in (ReadOnlySpan<int>)[1, 2])
            foreach (var map in config.GetMaps(world, DifficultLevel.Normal))
            {
                var row = Chapter.Create(Chapters);
                row.Name = $"{map}";
                row.Child("name")!.Get<Text>()!.Content = $"map_name_{map}".Localize();
                // The config gives full ids; the number within the map is extracted here, and Play
                // later combines it with the map, world and chosen difficulty again.
                foreach (var stage in config.GetStages(map, DifficultLevel.Normal).Select(stage => CampaignHelper.ExpandFullStageId(stage).StageId))
                {
                    var button = Stage.Create(row.Child("stages")!.Transform);
                    button.Name = $"{stage}";
                    button.Child("label")!.Get<Text>()!.Content = $"{map}-{stage}";
                    button.Get<Button>()!.Clicked.Add(_ => Play(world, map, stage));
                }
            }
        Write();
    }

    /// <summary>
    /// The second hero is the next id, wrapping at the end: hero 7 is joined by hero 0.
    /// </summary>
    private static void Play(int world, int map, int number) =>
        StageStart.Play(CampaignHelper.CollapseStageId(map, number, _difficulty, world), [_hero, (_hero + 1) % Heroes], _isLastArena);

    private void Write()
    {
        Difficulty.Content = UtilityGame.GetLocalizeTypeLevelMap(_difficulty);
        Hero.Content = HeroBannerInfo.Of(_hero).GetHeroNameLocalized();
        Begin.Content = _isLastArena ? "Last arena" : "Beginning";
    }
}
