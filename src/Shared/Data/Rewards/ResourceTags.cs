namespace Eightfold;

/// <summary>Column names for rewards and prices in tables.</summary>
public static class ResourceTags
{
    public const string RESOURCE_TYPE_TAG = "res_type";
    public const string RESOURCE_ID_TAG = "res_id";
    public const string RESOURCE_VALUE_TAG = "res_value";
    public const string RESOURCE_RATE_TAG = "res_rate";
    public const string MONEY_TYPE_TAG = "money_type";
    public const string MONEY_VALUE_TAG = "money_value";

    /// <summary>Prefix of the columns for premium rewards.</summary>
    public const string PREMIUM_PRE_CONFIG_TAG = "premium_";

    /// <summary>Prefix of the columns for the price before a sale.</summary>
    public const string ORIGINAL_PRE_CONFIG_TAG = "original_";
}
