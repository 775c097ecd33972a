namespace Eightfold;

/// <summary>Result of redeeming a gift code. The value is part of the message's text key, see <see cref="TextKeys.GIFT_CODE_PREFIX"/>.</summary>
public enum GiftCodeLogicCode { None, Unknown, Expired, UsedAlready, UsedUp }
