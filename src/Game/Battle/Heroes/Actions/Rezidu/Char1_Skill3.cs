namespace Eightfold;

/// <summary>Rezidu kicks her way into somebody, jumps back and leaves a bomb: near, further, far, in turn.</summary>
public sealed class Char1_Skill3 : SkillStrikes
{
    /// <summary>The passive with which each use of any skill changes the wait for this one, while she fights.</summary>
    private const int SkillReduceDuration = 9;

    private int _countBoom;

    public List<Shot> Bombs { get; } = [];

    public override void Init(PlayerController player)
    {
        base.Init(player);
        foreach (var bomb in Bombs) bomb.Dress(PrepareEffect);
        DelayBy(SkillReduceDuration, BattleSignals.UseSkill, () => Player.Object.IsActive);
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry == Entry && name == "shoot") Bombs[_countBoom++ % Bombs.Count].Do(Strikes);
    }
}
