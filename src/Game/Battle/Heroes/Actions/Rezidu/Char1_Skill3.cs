namespace Eightfold;

/// <summary>Rezidu attacks with kicks, jumps back and throws a bomb. The range of the throw alternates between near, medium and far.</summary>
public sealed class Char1_Skill3 : SkillStrikes
{
    /// <summary>Id of the passive that changes this cooldown whenever she uses any skill.</summary>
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
