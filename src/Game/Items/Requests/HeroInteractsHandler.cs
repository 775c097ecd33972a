namespace Eightfold;

/// <summary>Has heroes put gear on and take it off.</summary>
public sealed class HeroInteractsHandler : AbstractHandler
{
    private Action? _equipped;

    public HeroInteractsHandler(Connector connector) : base(connector) => RegisterReceiver(OpCode.HERO_ITEM_EQUIP, new LogicCodeInBound(), answer =>
    {
        var equipped = _equipped;
        _equipped = null;
        if (answer.IsSuccess) equipped?.Invoke();
        else PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
    });

    /// <summary>One at a time.</summary>
    public bool IsSendingEquipItemRequest => _equipped is not null;

    /// <param name="id">See <see cref="Wearing.Wear"/>.</param>
    public void EquipHeroItem(int heroId, EquipmentType slot, int id)
    {
        if (IsSendingEquipItemRequest) return;
        _equipped = () =>
        {
            Wearing.Wear(DataAccountPlayer.PlayerInventory!, DataAccountPlayer.PlayerHeroes!.GetPlayerHero(heroId)!, slot, id);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.EquipItemButton);
            BagSignals.ChangeAccessoryEquipped.Post(heroId);
        };
        TryResend(OpCode.HERO_ITEM_EQUIP, new UnknownOutbound().PutByte(heroId).PutByte(1).PutByte((int)slot).PutInt(id));
    }
}
