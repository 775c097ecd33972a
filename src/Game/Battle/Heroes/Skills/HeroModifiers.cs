namespace Eightfold;

/// <summary>What a hero's skills add to his hits and to himself in battle. Their stats are in his own already.</summary>
public static class HeroModifiers
{
    public static void InitSkill(this ModifierBridge bridge, PlayerHero hero)
    {
        if (CharacterSkills.Of(hero.HeroId) is not { } skills) return;
        var modifier = new Modifier();
        skills.CharacterPassive?.GetDataLevel(1).StaticOpt.FillModifierDamageAndEffect(modifier);
        foreach (var row in SkillConfig.Instance.Rows)
        {
            Fill(row.Passive1);
            Fill(row.Passive2);
        }
        bridge.ApplyModifier(modifier);

        void Fill(int passive)
        {
            if (hero.GetSkillLevel(passive) is var level and > 0) skills.GetSkill(passive)?.GetDataLevel(level).StaticOpt.FillModifierDamageAndEffect(modifier);
        }
    }
}
