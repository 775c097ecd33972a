/*
 * Fills one account with as much data as the server's own methods accept, then loads it through
 * the test client with a request for all parts at once. FillAccount works on the server's account
 * inside ChangeAccount, and LoadAccount asks for the result and checks that the server logged no
 * complaint. The order in FillAccount matters: gear is granted, worn and granted again before its
 * values are set. At the end, the mails that arrived are claimed on the server and a second load
 * has to bring the remaining ones.
 */
namespace Eightfold.Server.Tests;

/// <summary>The largest possible account can still be loaded: each part has to fit into one string, and all parts into one message.</summary>
public sealed class LargestAccountTests : ServerTestBase
{
    [Fact]
    public void LargestAccountCanBeLoaded()
    {
        // The body is a bit mask with the bit at the position of the enum value set; a value of 3
        // would send 8.
        Client.Send(OpCode.FAKE_DATA, new OutboundBuilder().PutLong(1L << (int)CheatDataType.PLAYED_FOR_WEEKS));
        // The account has to pass the same checks before it is filled, so that a later failure
        // comes from its size.
        LoadAccount();
        ChangeAccount(FillAccount);
        var account = LoadAccount();
        Assert.Empty(account.FailedParts);
        var bag = (PlayerInventory)account.Data[PlayerDataType.INVENTORY];
        // The bag has to be exactly full, although pieces were equipped from it in between.
        Assert.Equal(BagCapacity.MaxPieces, bag.Equipments.Count);
        Assert.Equal(8, ((PlayerHeroes)account.Data[PlayerDataType.HERO_COLLECTION]).Heroes.Count);
        // The senders have the ids 100 to 129, and 129 wrote the last message (1199 % 30 = 29).
        Assert.NotEmpty(((PlayerChatPrivate)account.Data[PlayerDataType.CHAT_PRIVATE]).GetChat(129, Client.Login.PlayerId));

        // The mails have more gear than fits into a message. When the first ones are claimed, the others are sent.
        var mails = ((PlayerMailbox)account.Data[PlayerDataType.MAIL]).GeneralMails;
        // The gear of a mail can only be claimed together.
        Assert.InRange(mails.Max(mail => mail.EquipmentRewards.Count), 1, Server.GetTable(AssetPaths.InventorySlotData).GetCapacity(0));
        // The mails in the answer are the client's objects, so the state has to be changed on the
        // server's mails with the same ids. IntersectBy returns elements of its first sequence,
        // which are the server's.
        ChangeAccount(changed =>
        {
            foreach (var mail in changed.Get<PlayerMailbox>().GeneralMails.IntersectBy(mails.Select(sent => sent.Id), mail => mail.Id))
                mail.State = MailState.Claimed;
        });
        // A mail that arrives in both loads counts once. If the first load brought 60 mails and
        // the second 70, they would have to share 30.
        Assert.Equal(100, mails.UnionBy(((PlayerMailbox)LoadAccount().Data[PlayerDataType.MAIL]).GeneralMails, mail => mail.Id).Count());
    }

    private PlayerDataInbound LoadAccount()
    {
        var account = Ask<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(Enum.GetValues<PlayerDataType>()));
        Assert.Equal(LogicCode.SUCCESS, account.LogicCode);
        // The server omits parts that don't fit, and logs them.
        Assert.Empty(Complaints);
        return account;
    }

    /// <summary>
    /// The account has to be changed within ChangeAccount, since this method only alters the object
    /// that it gets and doesn't save it.
    /// </summary>
    private void FillAccount(Account account)
    {
        var ultimateGear = Server.GetTable(AssetPaths.Equipment).All.Where(item => item.Rarity == RarityType.Ultimate).ToList();
        // Grants one piece at a time and starts over at the end of the list, so that different
        // gear fills the bag.
        for (var i = 0; i < 3 * BagCapacity.MaxPieces; i++)
            Server.Rewards.Grant(account, [new Resource(ResourceType.Equipment, ultimateGear[i % ultimateGear.Count].Id, 1)]);
        // Gear beyond the bag's capacity was mailed.
        Assert.True(account.Get<PlayerMailbox>().GeneralMails.Sum(mail => mail.EquipmentRewards.Count) >= BagCapacity.MaxPieces);
        // Takes the first piece in the bag that the hero can wear in the slot. Slots without a
        // match stay as they are.
        foreach (var hero in account.Heroes.Heroes)
            for (var slot = EquipmentType.Weapon; slot <= EquipmentType.Rings; slot++)
                if (account.Bag.Equipments.Find(piece => ultimateGear.Exists(item => item.Id == piece.Id && item.CanBeWornBy(hero.HeroId, slot))) is { } piece)
                    Equipping.Equip(account.Bag, hero, slot, piece.UId);
        // However many pieces equipping took out of the bag, a grant of its whole capacity is
        // enough to fill it again.
        Server.Rewards.Grant(account, [new Resource(ResourceType.Equipment, ultimateGear[0].Id, BagCapacity.MaxPieces)]);
        // Has to follow the last grant, or the pieces added by it would keep their short values.
        // Worn gear is included, gear in mails is not.
        foreach (var piece in account.Bag.Equipments.Concat(account.Heroes.Heroes.SelectMany(hero => hero.Equipment.Values))) MaximizeGear(piece);

        // Equipment was granted above. Types without a table are skipped by the pattern at the end
        // of the condition.
        foreach (var type in Enum.GetValues<ResourceType>())
            if (type is not (ResourceType.Equipment or ResourceType.RandomItem) && ItemRecords.GetTable(type) is { } table)
                foreach (var item in Server.GetTable(table).All) account.Add(new Resource(type, item.Id, 98_765), Server.RuleBook);
        // This amount has ten digits and doesn't fit into 32 bits.
        foreach (var money in Enum.GetValues<MoneyType>()) account.Info.Money[money] = 9_876_543_210;

        var campaign = Server.GetTable(AssetPaths.CampaignConfig);
        foreach (var world in (int[])[1, 2])
            foreach (var difficulty in Enum.GetValues<DifficultyLevel>())
                foreach (var stage in campaign.GetMaps(world, difficulty).SelectMany(map => campaign.GetStages(map, difficulty)))
                {
                    account.Get<PlayerCampaign>().RecordVictory(stage, 0b111);
                    account.Get<PlayerCampaign>().AddArtifactStage(stage);
                }
        var mails = Server.Feature<MailFeature>();
        // CreateMail is called twice, so that a mail and its receipt don't share an object.
        for (var i = 0; i < 500; i++)
        {
            mails.Send(account, CreateMail(i));
            mails.AddReceipt(account, CreateMail(i));
        }
        FillPrivateChats(account);
    }

    /// <summary>
    /// The number makes the texts and amounts differ: mail 499 has the amounts 0, 499, 998, 1497
    /// and 1996.
    /// </summary>
    private static PlayerMail CreateMail(int number) => new()
    {
        SubjectKey = "mail_welcome_subject", ContentKey = $"A letter about this and that, the {number}th.", SenderName = "Somebody",
        ResourceRewards = [.. Enumerable.Range(0, 5).Select(rewardIndex =>
            new MailAttachment { Type = ResourceType.Money, Id = rewardIndex, Amount = number * rewardIndex })],
    };

    /// <summary>Fills the private chats with random characters, which can't be compressed.</summary>
    private static void FillPrivateChats(Account account)
    {
        // A fixed seed gives the same texts in each run.
        var random = new Random(1);
        // 1200 messages are spread evenly over 30 senders, 40 for each. The characters would take
        // three bytes each in UTF-8, so a message of 200 has 600 bytes.
        for (var i = 0; i < 40 * 30; i++)
            account.Get<PlayerChatPrivate>().Add(new PrivateChatMessage
            {
                SenderId = 100 + i % 30, RecipientId = account.Id, PlayerName = "Somebody", CreatedTime = i,
                Message = string.Concat(Enumerable.Range(0, 200).Select(_ => (char)random.Next(0x4E00, 0x9FA0))),
            }, account.Id);
    }

    /// <summary>Gives all fields long values.</summary>
    private static void MaximizeGear(EquipmentPiece piece)
    {
        // Derived from the piece's id so that neighbours differ: id 143 gives 1001 % 1000 = 1.
        piece.Exp = piece.UId * 7 % 1000;
        piece.Level = 36;
        piece.AwakeningStars = 8;
        piece.AwakeningSteps = 2;
        piece.LockState = 1;
        piece.UnusedAwakenFlag = true;
        // The ids lie between 6000 and 6019. Piece 25 gets 6005 in its first socket and 6006 in
        // its second.
        for (var i = 0; i < piece.Sockets.Count; i++) piece.Sockets[i] = 6000 + (piece.UId + i) % 20;
        piece.AwakeningBonus = new RolledBonus
        {
            Id = piece.UId % 30, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = piece.UId % 977 / 1000f } }]
        };
    }
}
