namespace Eightfold;

/// <summary>Ends other effects of its bearer, by their kind, or only says what has come over him.</summary>
public sealed class CharacterEffectDispel(EffectId id) : CharacterEffect(id)
{
    /// <summary>The word that is seen, the kinds that end, and whether it stays for a while.</summary>
    private static readonly Dictionary<EffectId, (string Word, EffectType[] Ends, bool Lasts)> Kinds = new()
    {
        [EffectId.Dispel] = ("dispel", [EffectType.Harmful, EffectType.Helpful], false),
        [EffectId.PositiveDispel] = ("positive_dispel", [EffectType.Helpful], false),
        [EffectId.NegativeDispel] = ("negative_dispel", [EffectType.Harmful], false),
        [EffectId.Solve] = ("", [EffectType.Harmful], false),
        [EffectId.Blessing] = ("blessing", [EffectType.Helpful], true),
        [EffectId.Silent] = ("silent_skill", [], true),
    };

    protected override void Apply(bool isFirst)
    {
        var (word, ends, lasts) = Kinds[EffectTypeId];
        if (!lasts || EffectData.Duration > 0)
        {
            if (word != "") BattleFx.Instance.ShowWord(word.Localize(), Bearer.Head);
            foreach (var kind in ends) Bearer.EffectManager.ClearEffects(kind);
        }
        if (!lasts || EffectData.Duration <= 0) BaseHide();
    }
}
