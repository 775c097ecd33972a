namespace Eightfold;

/// <summary>The number of its text, see <see cref="Keys.GIFT_CODE_PREFIX"/>.</summary>
public enum GiftCodeLogicCode { None, Unknown, Expired, UsedAlready, UsedUp }
