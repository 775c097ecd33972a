namespace Eightfold;

/// <summary>Condition that opens or hides an offer.</summary>
/// <param name="ConditionValue">Stage id, account level, time online, number of logins or hero id, depending on the type.</param>
public sealed record SpecialOfferCondition(SpecialOfferConditionType ConditionType, int ConditionValue);

public enum SpecialOfferConditionType
{
    CAMPAIGN_STAGE,
    ACCOUNT_LEVEL,
    TOTAL_ONLINE_TIME,
    TOTAL_NUMBER_LOGIN,
    HAVE_HERO,
}
