namespace Eightfold;

/// <summary>Skill page of a hero. Each row has an active skill between two passive ones, of which the hero can learn only one.</summary>
public sealed class BoxSkill : HeroPage
{
    private const int Nothing = -1;
    private static readonly string Better = $"{Ink.Good}", Plain = $"{Ink.Bright}";

    private PlayerHero _hero = null!;
    private int _chosen = Nothing;

    /// <summary>Row by row: the active skill, then the two passive ones.</summary>
    [FromTemplate] private ItemSkillUI[] Skills { get; set; } = [];

    /// <summary>Passive skill that the hero has from the start.</summary>
    [FromTemplate] private ItemSkillUI Innate { get; set; } = null!;

    [FromTemplate] private GrowthBoard Board { get; set; } = null!;
    [FromTemplate] private Button ResetButton { get; set; } = null!;

    public override bool TakesStage => true;

    public override void Begin() => _chosen = SkillConfig.Instance.Rows[0].Active;

    public override void Show(PlayerHero hero)
    {
        _hero = hero;
        var color = ColorMapAsset.Of(hero.HeroId);
        foreach (var (i, skill) in SkillConfig.Instance.Rows.SelectMany(row => new[] { row.Active, row.Passive1, row.Passive2 }).Index())
            Skills[i].Show(hero, skill, skill == _chosen, color);
        Innate.Show(hero, CharacterSkills.Of(hero.HeroId)!.CharacterPassive!.Id, CharacterSkills.Of(hero.HeroId)!.CharacterPassive!.Id == _chosen, color);
        Board.Object.ActiveSelf = _chosen != Nothing;
        if (_chosen != Nothing) ShowChosen(CharacterSkills.Of(hero.HeroId)!.GetSkill(_chosen)!);
    }

    protected override void OnCreated()
    {
        foreach (var skill in Skills.Append(Innate)) skill.Pressed = Choose;
        Board.Wanted = Raise;
        ResetButton.Clicked.Add(_ =>
            HeroReset.Ask(SkillGrowth.IsRaised(_hero, SkillConfig.Instance), "do_you_want_reset_skill", SkillGrowth.Refund(_hero, DataAccountPlayer.Rules),
                done => HeroInteractsHandler.ResetSkillHero(_hero.HeroId, done), Hall.Refresh));
    }

    /// <summary>Selects a skill. Pressing the selected one deselects it, unless that press has cleared its "new" mark.</summary>
    private void Choose(int skill)
    {
        _chosen = _hero.SkillUnlockNew.Remove(skill) || skill != _chosen ? skill : Nothing;
        Hall.Refresh();
    }

    /// <summary>Change to the account for raising the selected skill. Several levels at once are refused near the maximum.</summary>
    private AccountChange Next(int levels) =>
        levels > 1 && _hero.GetSkillLevel(_chosen) + levels >= Math.Min(_hero.Level, CharacterSkills.Of(_hero.HeroId)!.GetSkill(_chosen)!.LevelMax - 1)
            ? LogicCode.HERO_LEVEL_NOT_ENOUGH
            : SkillGrowth.Raise(DataAccountPlayer.Own, _hero.HeroId, new Dictionary<int, int> { [_chosen] = levels }, DataAccountPlayer.Rules);

    private void ShowChosen(SkillData skill)
    {
        var (level, isActive, opens) = (_hero.GetSkillLevel(skill.Id), SkillConfig.Instance.CalculateSkillLevelConfig(skill.Id) is not null,
            SkillConfig.Instance.GetLevelUnlock(skill.Id));
        var isHighest = level >= skill.LevelMax;
        var next = opens < 0 || isHighest ? [] : LinesOf(skill, level + 1, isActive, Better);
        var now = level > 0 || opens < 0 ? LinesOf(skill, Math.Max(1, level), isActive, Plain) : next.ConvertAll(line => line with { Value = "–" });
        Board.Show(isActive ? LoadResourcesController.Instance.LoadSpriteFromAtlas("icon_skill", skill.IconName) : PassiveMarks.Of(_hero.HeroId, skill.Id),
            Color.White, skill.Name, opens < 0 ? "always_there".Localize() : $"{Keys.LEVEL.Localize()} {level}", skill.Description,
            [.. now.Select((line, i) => next.ElementAtOrDefault(i).Value is { } then && then != line.Value.Replace(Plain, Better)
                ? new GrowthValue(line.Name, WithoutEndOf(then, line.Value), then) : new GrowthValue(line.Name, line.Value, ""))]);
        if (opens < 0) Board.Refuse("");
        else if (isHighest) Board.Refuse("highest_level".Localize(), isHighest: true);
        else if (Next(1) is { IsPossible: true } deal) Board.Offer(deal, Next(10), Next(10).IsPossible);
        else Board.Refuse(SkillConfig.Instance.GetSkillIdIgnore(skill.Id) is var other and >= 0 && _hero.CheckUnlockSkill(other)
            ? "cant_upgrade".Localize() : UtilityGame.Format("required_level".Localize(), Math.Max(opens, level + 1)));
    }

    /// <summary>Removes the end that two values have in common, so that it is shown only once: "120% → 140% of attack".</summary>
    private static string WithoutEndOf(string next, string now) => now.IndexOf(' ') is var end and > 0 && next.EndsWith(now[end..]) ? now[..end] : now;

    private List<(string Name, string Value)> LinesOf(SkillData skill, int level, bool isActive, string color)
    {
        // The table has the cooldown without the hero's modifiers. The actual one is added below.
        var cooldown = "skill_cooldown".Localize();
        List<(string, string)> lines =
            [.. skill.GetAttributeLevel(level).Where(row => !isActive || row.Title != cooldown).Select(row => (row.Title, row.GetDetail(color)))];
        if (!isActive) return lines;
        var seconds = UnitStatsDisplay.GetValueStatSkill(_hero, SkillStatType.Cooldown,
            skill.GetDataLevel(level).GetStatValue(SkillStatType.Cooldown), skill.Id);
        return [.. lines, (cooldown, $"<color={color}>{UtilityGame.Format("skill_seconds".Localize(), seconds.ToString("0.##", Text.Culture))}</color>")];
    }

    private void Raise(int levels)
    {
        var deal = Next(levels);
        if (!deal.IsPossible) AndroidUtils.ShowToast(Keys.WARNING_NOT_ENOUGH_LEVEL.Localize());
        else if (!HeroInteractsHandler.UpgradeSkillHero(_hero.HeroId, _chosen, levels)) HeroReset.TellMissing(deal);
        else
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.BuyPackage);
            Array.Find(Skills, skill => skill.SkillId == _chosen)!.Celebrate();
            Hall.Celebrate();
        }
    }
}
