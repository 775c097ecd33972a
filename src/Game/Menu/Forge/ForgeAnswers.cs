namespace Eightfold;

/// <summary>Server response with the results of a gear fusion.</summary>
public sealed class ItemFuseInBound : ResultInbound
{
    public List<EquipmentPiece> ResultItems { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => ResultItems = buffer.GetJson<List<EquipmentPiece>>();
}

/// <summary>Server response with rerolled bonuses, which the player may accept or reject.</summary>
public sealed class ItemOptChangesGenerateInbound : ResultInbound
{
    public List<RolledBonus> Bonuses { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => Bonuses = buffer.GetJson<List<RolledBonus>>();
}

/// <summary>Server response with the results of many simulated rerolls, for developers.</summary>
public sealed class ItemOptChangesFakeGenerateInbound : ResultInbound
{
    public List<RolledBonusList> Result { get; private set; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer) => Result = buffer.GetJson<List<RolledBonusList>>();
}

/// <summary>Server response with a rerolled awakening bonus, which the player may accept or reject.</summary>
public sealed class AwakenOptChangesGenerateInbound : ResultInbound
{
    public RolledBonus? Bonus { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer) => Bonus = buffer.GetJson<RolledBonus>();
}
