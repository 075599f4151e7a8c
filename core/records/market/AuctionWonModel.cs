namespace Vantrel.Core;

/// <summary>The player for whom the manager has bid most.</summary>
public sealed class AuctionWonModel
{
    public string PlayerName = "";
    public int JerseyType, JerseyNumber, TotalSkillIndex;
    public Player Player = new();
}
