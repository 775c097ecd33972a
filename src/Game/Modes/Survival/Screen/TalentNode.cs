/*
 * Shows one talent of the tree in its learned, available, locked or excluded state. The owner
 * calls InitData once to bind the id and talent, then Show whenever levels or the selection
 * change; Show reads the bound talent, so it can't come first. State is worked out afresh from the
 * player's survival data each time, and clicks are passed on to the owner through Clicked.
 */
namespace Eightfold;

/// <summary>Node of the talent tree. The line to a required talent lights up once both talents are learned.</summary>
public sealed class TalentNode : SceneComponent
{
    private static readonly Color LearnedColor = Color.Hex("#FFE08A"), AvailableColor = Color.Hex("#F2F4FA"), LockedColor = Color.Hex("#F2F4FA50");

    private SurvivalTalent _talent = null!;

    /// <summary>Talent id, starting at 1.</summary>
    public int Id { get; private set; }

    public Listeners<Button> Clicked => SkillButton.Clicked;

    [FromTemplate] private Button SkillButton { get; set; } = null!;
    [FromTemplate] private Image Frame { get; set; } = null!;
    [FromTemplate] private Image SkillIcon { get; set; } = null!;
    [FromTemplate] private Text SkillName { get; set; } = null!;
    [FromTemplate] private Text LevelTxt { get; set; } = null!;

    /// <summary>Shown once the talent is learned.</summary>
    [FromTemplate] private SceneObject Glow { get; set; } = null!;
    [FromTemplate] private SceneObject Selected { get; set; } = null!;

    /// <summary>Strikes the talent through if another learned talent excludes it.</summary>
    [FromTemplate] private SceneObject ExcludedMark { get; set; } = null!;

    /// <summary>Lines from the required talents, in the order of the requirements.</summary>
    [FromTemplate] private SceneObject[] PrerequisiteLines { get; set; } = [];

    /// <summary>
    /// Needs a skill asset for the id; an id without one fails here instead of giving an empty
    /// name.
    /// </summary>
    public static string NameOf(int talent) => GameAssetPaths.SurvivalTalentSkills.Get(talent)!.Skill.Name;

    public void InitData(int id, SurvivalTalent talent)
    {
        (Id, _talent) = (id, talent);
        SkillName.Content = NameOf(id);
    }

    public void Show(PlayerSurvival survival, bool isSelected)
    {
        // Level 0 means not learned, and "level > 0" is the test for learned throughout this
        // method.
        var level = survival.GetTalentLevel(Id);
        var (isUnlocked, isExcluded) = (SurvivalTalents.IsOpen(survival, _talent), SurvivalTalents.IsExcluded(survival, _talent));
        Glow.ActiveSelf = level > 0;
        Selected.ActiveSelf = isSelected;
        ExcludedMark.ActiveSelf = isExcluded;
        Frame.Sprite = World.Assets.Sprite(level > 0 ? "survival/talent_learned" : "survival/talent");
        // Learned is tested first, so a learned talent keeps its color whatever the other two
        // flags say. An open talent that is excluded looks locked.
        SkillIcon.Color = level > 0 ? LearnedColor : isUnlocked && !isExcluded ? AvailableColor : LockedColor;
        // The && binds tighter than the ||: primary if learned, or if both open and not excluded.
        SkillName.Color = level > 0 || isUnlocked && !isExcluded ? TextColors.Primary : TextColors.Secondary;
        // An excluded talent names the one that blocks it instead of its level; otherwise a talent
        // at level 0 of 3 reads "0/3".
        LevelTxt.Content = isExcluded ? UtilityGame.Format("not_with".Localize(), NameOf(_talent.ExcludingTalentId)) : $"{level}/{_talent.MaxLevel}";
        LevelTxt.Color = level > 0 ? LearnedColor : TextColors.Secondary;
        // Line i belongs to entry i of this pair, so the order must match that of the template's
        // lines, and a node can have two lines at most; a third would read past the end.
        var requiredTalents = (ReadOnlySpan<int>)[_talent.RequiredTalentId, _talent.AlternativeRequiredTalentId];
        for (var i = 0; i < PrerequisiteLines.Length; i++) PrerequisiteLines[i].ActiveSelf = level > 0 && survival.GetTalentLevel(requiredTalents[i]) > 0;
    }
}
