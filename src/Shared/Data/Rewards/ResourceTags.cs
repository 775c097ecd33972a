namespace Eightfold;

/// <summary>The columns in which sheets name rewards and prices.</summary>
public static class ResourceTags
{
    public const string RESOURCE_TYPE_TAG = "res_type";
    public const string RESOURCE_ID_TAG = "res_id";
    public const string RESOURCE_VALUE_TAG = "res_value";
    public const string RESOURCE_RATE_TAG = "res_rate";
    public const string MONEY_TYPE_TAG = "money_type";
    public const string MONEY_VALUE_TAG = "money_value";

    /// <summary>Goes before the columns of what only the premium gets.</summary>
    public const string PREMIUM_PRE_CONFIG_TAG = "premium_";

    /// <summary>Goes before the columns of the price before a sale.</summary>
    public const string ORIGINAL_PRE_CONFIG_TAG = "original_";
}
