namespace Eightfold;

/// <summary>What an offer waits for.</summary>
/// <param name="ConditionValue">The stage, level, time, number or hero that is meant.</param>
public sealed record SpecialOfferCondition(SpecialOfferConditionType ConditionType, int ConditionValue);

public enum SpecialOfferConditionType
{
    CAMPAIGN_STAGE,
    ACCOUNT_LEVEL,
    TOTAL_ONLINE_TIME,
    TOTAL_NUMBER_LOGIN,
    HAVE_HERO,
}
