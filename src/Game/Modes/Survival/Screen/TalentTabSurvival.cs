/*
 * Connects the talent nodes, the detail panel and the learn and reset buttons through one shared
 * value, the selected id. A click on a node changes that id and calls Show, which redraws the
 * nodes, the points and, through ShowTalent, the details. Learning and resetting only send
 * requests; the screen follows when TalentsChanged or an account answer calls Show again.
 */
namespace Eightfold;

/// <summary>Talent tree, with details of the selected talent: its current effect and that of the next level.</summary>
public sealed class TalentTabSurvival : SceneComponent
{
    /// <summary>
    /// Ids start at 1, so the first talent is selected from the beginning and the details always
    /// have a subject.
    /// </summary>
    private int _selectedId = 1;

    [FromTemplate] private TalentNode[] Talents { get; set; } = [];
    [FromTemplate] private Text TalentPointsText { get; set; } = null!;
    [FromTemplate] private Image SkillIcon { get; set; } = null!;
    [FromTemplate] private Text SkillTitle { get; set; } = null!;
    [FromTemplate] private Text LevelTxt { get; set; } = null!;
    [FromTemplate] private Image[] LevelDots { get; set; } = [];
    [FromTemplate] private Text SkillDescription { get; set; } = null!;
    [FromTemplate] private Text CurrentEffect { get; set; } = null!;
    [FromTemplate] private Text NextEffect { get; set; } = null!;
    [FromTemplate] private SceneObject NextLevelPanel { get; set; } = null!;

    /// <summary>Missing prerequisites, or talents that exclude each other.</summary>
    [FromTemplate] private Text Hint { get; set; } = null!;

    [FromTemplate] private Button UpgradeButton { get; set; } = null!;
    [FromTemplate] private Text UpgradeButtonText { get; set; } = null!;
    [FromTemplate] private Text UpgradeCostText { get; set; } = null!;
    [FromTemplate] private Button ResetButton { get; set; } = null!;

    /// <summary>
    /// Ordered by id: the talent with id n is at index n - 1.
    /// </summary>
    private static List<SurvivalTalent> Tree => AssetPaths.SurvivalTalentTree.Get()!.Talents;

    protected override void OnCreated()
    {
        foreach (var (i, skill) in Talents.Index())
        {
            // A node's place in the template decides its talent: the node at index 0 gets id 1 and
            // Tree[0]. The tree therefore needs at least as many entries as there are nodes.
            skill.InitData(i + 1, Tree[i]);
            skill.Clicked.Add(_ =>
            {
                _selectedId = skill.Id;
                Show();
            });
        }
        // The id is read at the time of the click, so this one handler serves whichever talent is
        // selected then.
        UpgradeButton.Clicked.Add(_ => SurvivalHandler.LearnTalent(_selectedId));
        // The reset is passed as the dialog's callback, so it isn't sent by this click itself.
        ResetButton.Clicked.Add(_ => PopupManager.Instance.OpenNotification(
            "reset_talents_ask".Localize(), SurvivalHandler.ResetTalents, isYesNo: true));
        SignalBase.Listen(this, Show, SurvivalSignals.TalentsChanged, AccountSignals.PartsRequestAnswered);
    }

    protected override void OnActivated() => Show();

    private void Show()
    {
        // Until survival data is there, the tab keeps its present content; a later signal draws
        // it.
        if (DataAccountPlayer.PlayerSurvival is not { } survival) return;
        foreach (var skill in Talents) skill.Show(survival, isSelected: skill.Id == _selectedId);
        var points = SurvivalTalents.RemainingPointsOf(PlayerContext.Local);
        TalentPointsText.Content = $"{points}";
        ResetButton.Interactable = survival.TalentLevels.Count > 0;
        ShowTalent(survival, Tree[_selectedId - 1], points);
    }

    private void ShowTalent(PlayerSurvival survival, SurvivalTalent talent, int points)
    {
        var (level, skill) = (survival.GetTalentLevel(_selectedId), GameAssetPaths.SurvivalTalentSkills.Get(_selectedId)!.Skill);
        SkillIcon.Sprite = World.Assets.Sprite($"survival/talent_{_selectedId}");
        SkillTitle.Content = skill.Name;
        SkillDescription.Content = $"talent_{_selectedId}_describe".Localize();
        LevelTxt.Content = UtilityGame.Format("level_of".Localize(), level, talent.MaxLevel);
        // At level 2 of 5, dots 0 and 1 are gold, dot 2 marks the next level and the rest are
        // faded. At the maximum, with one dot per level, no index equals the level, so no next dot
        // appears.
        for (var i = 0; i < LevelDots.Length; i++) LevelDots[i].Color = i < level ? TextColors.Gold : i == level ? TextColors.Good : Color.White.Fade(0.15f);
        var isMaxLevel = level >= talent.MaxLevel;
        NextLevelPanel.ActiveSelf = !isMaxLevel;
        CurrentEffect.Content = level > 0 ? Describe(skill, level, TextColors.Primary) : "–";
        // The check for the maximum keeps level + 1 from asking for a level beyond the last.
        NextEffect.Content = isMaxLevel ? "" : Describe(skill, level + 1, TextColors.Good);
        Hint.Content = HintOf(survival, talent);
        // Learn is used here only to test whether the step is possible; its result is dropped.
        // SurvivalHandler.LearnTalent applies the same kind of result after the server's answer.
        UpgradeButton.Interactable = SurvivalTalents.Learn(PlayerContext.Local, _selectedId).IsPossible;
        UpgradeButtonText.Key = isMaxLevel ? "level_max" : "learn";
        // A level costs one point, set against the points left: with 4 left, the text gets 1 and
        // 4.
        UpgradeCostText.Content = isMaxLevel ? "" : UtilityGame.Format("points_of".Localize(), 1, points);
    }

    /// <summary>
    /// Describes the skill at the given level, one line per row, with the color handed to each row
    /// as text.
    /// </summary>
    private static string Describe(SkillData skill, int level, Color color) =>
        string.Join('\n', skill.GetDescriptionRows(level).Select(row => row.GetDetail($"{color}")));

    /// <summary>
    /// The first matching case wins: already excluded, then prerequisites missing, then a warning
    /// that this talent and another exclude each other. Required ids of 0 stand for none and are
    /// dropped, so ids 3 and 0 give one name, while 3 and 5 give two joined by a slash.
    /// </summary>
    private string HintOf(PlayerSurvival survival, SurvivalTalent talent) =>
        SurvivalTalents.IsExcluded(survival, talent) ? UtilityGame.Format("not_with".Localize(), TalentNode.NameOf(talent.ExcludingTalentId))
        : !SurvivalTalents.IsOpen(survival, talent) ? UtilityGame.Format("learn_before".Localize(),
            string.Join(" / ", new[] { talent.RequiredTalentId, talent.AlternativeRequiredTalentId }.Where(id => id > 0).Select(TalentNode.NameOf)))
        : talent.ExcludingTalentId > 0 ? UtilityGame.Format("keeps_closed".Localize(), TalentNode.NameOf(talent.ExcludingTalentId)) : "";
}
