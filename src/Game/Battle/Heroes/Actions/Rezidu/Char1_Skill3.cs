namespace Eightfold;

/// <summary>Rezidu's third skill: she kicks, jumps back and throws a bomb. The range of the throw alternates between near, medium and far.</summary>
public sealed class Char1_Skill3 : SequenceSkill
{
    /// <summary>Id of the passive that changes the cooldown of this skill whenever a skill is used while she is on the field.</summary>
    private const int CooldownPassiveId = 9;

    private int _thrownBombCount;

    /// <summary>Throws of different ranges, which are used in turn.</summary>
    public List<Shot> Bombs { get; } = [];

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        foreach (var bomb in Bombs) bomb.UseCostumeEffects(GetPreloadedEffectPath);
        ChangeCooldownOn(CooldownPassiveId, BattleSignals.HeroUsedSkill, () => Hero.Object.IsActive);
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry == CurrentAnimation && name == "shoot") Bombs[_thrownBombCount++ % Bombs.Count].Execute(AttackRunner);
    }
}
