namespace Eightfold;

/// <summary>Asks for parts of the account, and for the small changes that belong to no feature.</summary>
public sealed class AccountDataHandler(Connector connector) : AbstractHandler(connector)
{
    /// <summary>Set once an account has arrived on this connection.</summary>
    public bool IsReceivedPlayerData { get; private set; }

    /// <summary>Asks for these parts anew; <see cref="EventID.GetDataPlayer"/> tells when they are there.</summary>
    public void GetPlayerData(params ReadOnlySpan<PlayerDataType> types) => throw new NotImplementedException();

    public void GetPlayerData(Action<AbstractLogicCode> callback, params ReadOnlySpan<PlayerDataType> types) => throw new NotImplementedException();

    public void SetName(string name, Action<AbstractLogicCode>? callback) => throw new NotImplementedException();

    public void SetAvatar(int avatarId, Action<AbstractLogicCode>? callback) => throw new NotImplementedException();

    public void SetLanguage(string language, Action<AbstractLogicCode>? callback) => throw new NotImplementedException();

    public void SetMainHero(int heroId, Action<AbstractLogicCode>? callback) => throw new NotImplementedException();

    public void ChangeTutorialStep(int step, bool isSkip, int trackingStepId, Action<AbstractLogicCode>? callback) => throw new NotImplementedException();
}
