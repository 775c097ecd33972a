namespace Eightfold;

/// <summary>For what kind of screen the top bar shows its currencies.</summary>
public enum TopBarLayout { Main, Shop, HeroCoinShop, BossTrialShop, Gacha, Equipment, Bonuses, Arena, Dungeons, Heroes, Survival, Survival2, Event }
