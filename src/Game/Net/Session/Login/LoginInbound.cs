namespace Eightfold;

/// <summary>Response to a login or registration.</summary>
public sealed class LoginInbound : ResultInbound
{
    /// <summary>Host to which the account has moved, if the result is <see cref="LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED"/>.</summary>
    public string Host { get; private set; } = "";

    public int ServerId { get; private set; }

    public long PlayerId { get; private set; }

    /// <summary>Authentication providers linked to the account.</summary>
    public List<AuthProvider> LinkedProviders { get; private set; } = [];

    protected override void ReadAlways(ByteBuf buffer)
    {
        if (LogicCode == LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED) Host = buffer.GetString(isShortString: true);
    }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        ServerId = buffer.GetShort();
        PlayerId = buffer.GetLong();
        LinkedProviders = buffer.GetByteList().ConvertAll(provider => (AuthProvider)provider);
    }
}
