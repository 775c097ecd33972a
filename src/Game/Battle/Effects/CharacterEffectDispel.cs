namespace Eightfold;

/// <summary>Removes other status effects of the unit, by their type. Some ids only show a text.</summary>
public sealed class CharacterEffectDispel(EffectId id) : CharacterEffect(id)
{
    /// <summary>Text colours: the unit loses helpful effects, harmful effects, or both.</summary>
    private static readonly Color HelpfulLostColor = Color.Hex("#C79BFF"), HarmfulLostColor = Color.Hex("#A8F0C0"), AllLostColor = Color.Hex("#E6ECFF");

    /// <summary>Key and colour of the displayed text, types of the removed effects, and whether the effect itself lasts for a while.</summary>
    private static readonly Dictionary<EffectId, (string TextKey, Color Color, EffectType[] RemovedTypes, bool Lasts)> Variants = new()
    {
        [EffectId.Dispel] = ("dispel", AllLostColor, [EffectType.Harmful, EffectType.Helpful], false),
        [EffectId.PositiveDispel] = ("positive_dispel", HelpfulLostColor, [EffectType.Helpful], false),
        [EffectId.NegativeDispel] = ("negative_dispel", HarmfulLostColor, [EffectType.Harmful], false),
        [EffectId.Solve] = ("", HarmfulLostColor, [EffectType.Harmful], false),
        [EffectId.Blessing] = ("blessing", Color.Hex("#FFE3A0"), [EffectType.Helpful], true),
        [EffectId.Silent] = ("silent_skill", HelpfulLostColor, [], true),
    };

    protected override void Apply(bool isFirst)
    {
        var (textKey, color, removedTypes, lasts) = Variants[EffectTypeId];
        if (!lasts || EffectData.Duration > 0)
        {
            if (textKey != "")
            {
                BattleFx.Instance.ShowWord(textKey.Localize(), Unit.HeadPosition, color);
                if (!lasts) BattleFx.Instance.Play("effectgfx/dispel", Unit.Position2D, color: color);
            }
            foreach (var type in removedTypes) Unit.EffectManager.ClearEffects(type);
        }
        if (!lasts || EffectData.Duration <= 0) BaseHide();
    }
}
