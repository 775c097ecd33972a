namespace Eightfold;

/// <summary>Removes other status effects of the unit, by their type. Some ids only show a text.</summary>
public sealed class CharacterEffectDispel(EffectId id) : CharacterEffect(id)
{
    /// <summary>Text colours: the unit loses helpful effects, harmful effects, or both.</summary>
    private static readonly Color Bad = Color.Hex("#C79BFF"), Good = Color.Hex("#A8F0C0"), Both = Color.Hex("#E6ECFF");

    /// <summary>Key and colour of the displayed text, types of the removed effects, and whether the effect itself lasts for a while.</summary>
    private static readonly Dictionary<EffectId, (string TextKey, Color Color, EffectType[] RemovedTypes, bool Lasts)> Kinds = new()
    {
        [EffectId.Dispel] = ("dispel", Both, [EffectType.Harmful, EffectType.Helpful], false),
        [EffectId.PositiveDispel] = ("positive_dispel", Bad, [EffectType.Helpful], false),
        [EffectId.NegativeDispel] = ("negative_dispel", Good, [EffectType.Harmful], false),
        [EffectId.Solve] = ("", Good, [EffectType.Harmful], false),
        [EffectId.Blessing] = ("blessing", Color.Hex("#FFE3A0"), [EffectType.Helpful], true),
        [EffectId.Silent] = ("silent_skill", Bad, [], true),
    };

    protected override void Apply(bool isFirst)
    {
        var (word, color, ends, lasts) = Kinds[EffectTypeId];
        if (!lasts || EffectData.Duration > 0)
        {
            if (word != "")
            {
                BattleFx.Instance.ShowWord(word.Localize(), Bearer.Head, color);
                if (!lasts) BattleFx.Instance.Play("effectgfx/dispel", Bearer.Position2D, color: color);
            }
            foreach (var kind in ends) Bearer.EffectManager.ClearEffects(kind);
        }
        if (!lasts || EffectData.Duration <= 0) BaseHide();
    }
}
