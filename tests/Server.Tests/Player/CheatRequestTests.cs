namespace Eightfold.Server.Tests;

/// <summary>What developers ask of their own server.</summary>
public sealed class CheatRequestTests : PlayerOnServer
{
    [Fact]
    public void EachKindHasABitOfItsOwn()
    {
        var kinds = Enum.GetValues<CheatDataType>();
        Assert.Equal(kinds.Length, kinds.Select(kind => 1L << (int)kind).Distinct().Count());
    }

    [Fact]
    public void WhatTheBoardSendsIsDone()
    {
        const int Last = CampaignConfig.FirstStage + 3;
        // Who has begun goes on from there.
        Change(account => account.Get<PlayerCampaign>().CampaignProcess[CampaignConfig.FirstStage] = 1);
        Cheat(CheatDataType.CAMPAIGN_SET_PROCESS, Last);
        Cheat(CheatDataType.SET_MONEY, (int)MoneyType.Gem, 1L << 33);
        Cheat(CheatDataType.ADD_PET, 1, 7);
        Change(account =>
        {
            Assert.Equal([1, 2, 3, 4], account.Get<PlayerCampaign>().CampaignProcess.Keys.Select(stage => stage - CampaignConfig.FirstStage + 1).Order());
            Assert.Equal(1L << 33, account.Info.GetMoney(MoneyType.Gem));
            Assert.Equal((1, 7), account.Pets.AllPets.Select(pet => (pet.PetId, pet.Level)).Last());
        });
    }

    [Fact]
    public void AWavesCardsAreOfferedOnceMore()
    {
        // Nobody chooses before his first wave.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask<LogicCodeAndIntListInbound>(OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD).LogicCode);
        Change(account => account.Get<PlayerSurvival2>().SaveWave(3));
        var answer = Ask<LogicCodeAndIntListInbound>(OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD);
        Assert.Equal(LogicCode.SUCCESS, answer.LogicCode);
        Assert.NotEmpty(answer.IdList);
        Change(account => Assert.Equal(3, account.Get<PlayerSurvival2>().OfferedWave));
        Change(account => Assert.Equal(answer.IdList, account.Get<PlayerSurvival2>().ChoosingBuffCard));
    }

    private void Cheat(CheatDataType kind, params long[] values) =>
        Assert.Equal(LogicCode.SUCCESS, Ask<LogicCodeInBound>(OpCode.FAKE_DATA, CheatRequest.Of(kind).With(values)).LogicCode);
}
