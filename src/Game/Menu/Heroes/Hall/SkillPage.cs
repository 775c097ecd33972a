namespace Eightfold;

/// <summary>Skill page of a hero. Each row has an active skill between two passive ones, of which the hero can learn only one.</summary>
public sealed class SkillPage : HeroPage
{
    private const int NoSkill = -1;
    private static readonly string NextValueColor = $"{TextColors.Good}", CurrentValueColor = $"{TextColors.Primary}";

    private PlayerHero _hero = null!;
    private int _selectedSkillId = NoSkill;

    /// <summary>Whether the page has selected the skill, and not the player.</summary>
    private bool _isPreselected;

    /// <summary>Skills of the tree, row by row: first the active one, then the two passive ones.</summary>
    [FromTemplate] private SkillTreeNode[] Skills { get; set; } = [];

    /// <summary>Passive skill that the hero has from the start.</summary>
    [FromTemplate] private SkillTreeNode InnateSkill { get; set; } = null!;

    [FromTemplate] private UpgradePanel Details { get; set; } = null!;
    [FromTemplate] private Button ResetButton { get; set; } = null!;

    public override bool CoversFigure => true;

    public override void ResetSelection() => (_selectedSkillId, _isPreselected) = (SkillConfig.Instance.Rows[0].ActiveSkillId, true);

    public override void Show(PlayerHero hero)
    {
        _hero = hero;
        var color = HeroColorTable.Of(hero.HeroId);
        foreach (var (i, skill) in SkillConfig.Instance.Rows.SelectMany(row => new[] { row.ActiveSkillId, row.FirstPassiveId, row.SecondPassiveId }).Index())
            Skills[i].Show(hero, skill, skill == _selectedSkillId, color);
        InnateSkill.Show(hero, CharacterSkills.Of(hero.HeroId)!.InnatePassive!.Id, CharacterSkills.Of(hero.HeroId)!.InnatePassive!.Id == _selectedSkillId,
            color);
        Details.Object.ActiveSelf = _selectedSkillId != NoSkill;
        if (_selectedSkillId != NoSkill) ShowSelected(CharacterSkills.Of(hero.HeroId)!.GetSkill(_selectedSkillId)!);
    }

    protected override void OnCreated()
    {
        foreach (var skill in Skills.Append(InnateSkill)) skill.Pressed = ToggleSkill;
        Details.UpgradeRequested = Upgrade;
        ResetButton.Clicked.Add(_ =>
            HeroUpgradeDialogs.ConfirmReset(SkillGrowth.HasUpgrades(_hero, SkillConfig.Instance), "do_you_want_reset_skill",
                SkillGrowth.Refund(_hero, DataAccountPlayer.Rules),
                done => HeroRequests.ResetSkillHero(_hero.HeroId, done), HeroScreen.Refresh));
    }

    /// <summary>Selects a skill. Pressing the selected one again deselects it, unless that press has cleared its "new" mark.</summary>
    private void ToggleSkill(int skill)
    {
        _selectedSkillId = _hero.NewSkillIds.Remove(skill) || _isPreselected || skill != _selectedSkillId ? skill : NoSkill;
        _isPreselected = false;
        HeroScreen.Refresh();
    }

    /// <summary>
    /// Change to the account for raising the selected skill. Several levels at once are refused if the skill would reach
    /// the hero's level, or the level before its own maximum. One level at a time can go further.
    /// </summary>
    private AccountChange PlanUpgrade(int levels) =>
        levels > 1
            && _hero.GetSkillLevel(_selectedSkillId)
                + levels >= Math.Min(_hero.Level, CharacterSkills.Of(_hero.HeroId)!.GetSkill(_selectedSkillId)!.MaxLevel - 1)
            ? LogicCode.HERO_LEVEL_NOT_ENOUGH
            : SkillGrowth.Upgrade(DataAccountPlayer.Account, _hero.HeroId, new Dictionary<int, int> { [_selectedSkillId] = levels }, DataAccountPlayer.Rules);

    private void ShowSelected(SkillData skill)
    {
        var level = _hero.GetSkillLevel(skill.Id);
        var isActive = SkillConfig.Instance.FindByActiveSkill(skill.Id) is not null;
        var unlockLevel = SkillConfig.Instance.GetUnlockLevel(skill.Id);
        var isMaxLevel = level >= skill.MaxLevel;
        var next = unlockLevel < 0 || isMaxLevel ? [] : DescribeValues(skill, level + 1, isActive, NextValueColor);
        var current = level > 0 || unlockLevel < 0 ? DescribeValues(skill, Math.Max(1, level), isActive, CurrentValueColor)
            : next.ConvertAll(line => line with { Value = "–" });
        Details.Show(isActive ? SceneAssetCache.Instance.LoadSpriteFromAtlas("icon_skill", skill.IconName)
            : PassiveSkillIcons.Of(_hero.HeroId, skill.Id),
            Color.White, skill.Name, unlockLevel < 0 ? "always_there".Localize() : $"{TextKeys.LEVEL.Localize()} {level}", skill.Description,
            [.. current.Select((line, i) =>
                next.ElementAtOrDefault(i).Value is { } nextValue && nextValue != line.Value.Replace(CurrentValueColor, NextValueColor)
                ? new UpgradeValue(line.Name, RemoveCommonEnd(nextValue, line.Value), nextValue) : new UpgradeValue(line.Name, line.Value, ""))]);
        if (unlockLevel < 0) Details.ShowReason("");
        else if (isMaxLevel) Details.ShowReason("highest_level".Localize(), isMaxLevel: true);
        else if (PlanUpgrade(1) is { IsPossible: true } change) Details.ShowPrices(change, PlanUpgrade(10), PlanUpgrade(10).IsPossible);
        else Details.ShowReason(SkillConfig.Instance.GetAlternativePassive(skill.Id) is var alternativeId and >= 0 && _hero.HasLearnedSkill(alternativeId)
            ? "cant_upgrade".Localize() : UtilityGame.Format("required_level".Localize(), Math.Max(unlockLevel, level + 1)));
    }

    /// <summary>Removes the end that two values have in common, so that it is shown only once: "120% → 140% of attack".</summary>
    private static string RemoveCommonEnd(string next, string current) =>
        current.IndexOf(' ') is var end and > 0 && next.EndsWith(current[end..]) ? current[..end] : current;

    private List<(string Name, string Value)> DescribeValues(SkillData skill, int level, bool isActive, string color)
    {
        // The table has the cooldown without the hero's modifiers. The actual one is added below.
        var cooldown = "skill_cooldown".Localize();
        List<(string, string)> lines =
            [.. skill.GetDescriptionRows(level).Where(row => !isActive || row.Title != cooldown).Select(row => (row.Title, row.GetDetail(color)))];
        if (!isActive) return lines;
        var seconds = HeroStatCalculator.GetSkillValue(_hero, SkillStatType.Cooldown,
            skill.GetLevelData(level).GetStatValue(SkillStatType.Cooldown), skill.Id);
        return [.. lines, (cooldown, $"<color={color}>{UtilityGame.Format("skill_seconds".Localize(), seconds.ToString("0.##", Text.Culture))}</color>")];
    }

    private void Upgrade(int levels)
    {
        var change = PlanUpgrade(levels);
        if (!change.IsPossible) Toasts.Show(TextKeys.WARNING_NOT_ENOUGH_LEVEL.Localize());
        else if (!HeroRequests.UpgradeSkillHero(_hero.HeroId, _selectedSkillId, levels)) HeroUpgradeDialogs.ShowMissingCurrency(change);
        else
        {
            SoundManager.Instance.PlaySound(SoundType.BuyPackage);
            Array.Find(Skills, skill => skill.SkillId == _selectedSkillId)!.PlayUpgradeEffect();
            HeroScreen.Celebrate();
        }
    }
}
