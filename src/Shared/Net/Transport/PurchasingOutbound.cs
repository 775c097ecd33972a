namespace Eightfold;

/// <summary>Request for the contents of a pack that the player has paid for in the store.</summary>
public sealed class PurchasingOutbound(PurchaseParams purchase) : Outbound
{
    public void Serialize(ByteBuf buffer)
    {
        buffer.PutByte((byte)purchase.DeviceOs);
        buffer.PutInt(purchase.PackId);
        buffer.PutString(purchase.PackName, isShortString: false);
        buffer.PutString(purchase.TransactionId, isShortString: false);
        buffer.PutLong(purchase.TransactionTime);
        buffer.PutString(purchase.Receipt, isShortString: false);
        buffer.PutBool(purchase.IsTest);
    }
}

/// <param name="DeviceOs">The platform code: 0 other, 1 iOS, 2 Android.</param>
/// <param name="PackName">Product id in the store.</param>
/// <param name="TransactionTime">Time of the transaction, in the store's format.</param>
/// <param name="Receipt">Receipt of the store; never logged.</param>
public sealed record PurchaseParams(
    int DeviceOs, int PackId, string PackName, string TransactionId, long TransactionTime, string Receipt, bool IsTest)
{
    /// <summary>Counterpart of <see cref="PurchasingOutbound.Serialize"/>.</summary>
    public static PurchaseParams Read(ByteBuf buffer) => new(
        buffer.GetByte(), buffer.GetInt(), buffer.GetString(isShortString: false), buffer.GetString(isShortString: false), buffer.GetLong(),
        buffer.GetString(isShortString: false), buffer.GetBool());
}
