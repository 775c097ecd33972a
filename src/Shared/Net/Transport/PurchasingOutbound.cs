namespace Eightfold;

/// <summary>Asks for the goods of a purchase that the store has taken money for.</summary>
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
/// <param name="PackName">The store's name of the product.</param>
/// <param name="TransactionTime">As the store gives it.</param>
/// <param name="Receipt">The store's proof; never logged.</param>
public sealed record PurchaseParams(
    int DeviceOs, int PackId, string PackName, string TransactionId, long TransactionTime, string Receipt, bool IsTest)
{
    /// <summary>As <see cref="PurchasingOutbound"/> writes it.</summary>
    public static PurchaseParams Read(ByteBuf buffer) => new(
        buffer.GetByte(), buffer.GetInt(), buffer.GetString(isShortString: false), buffer.GetString(isShortString: false), buffer.GetLong(),
        buffer.GetString(isShortString: false), buffer.GetBool());
}
