namespace Vantrel.Game;

/// <summary>
/// The three who count at the moment: both batsmen, the one on strike lit, and the bowler. A batsman keeps his card as long
/// as he is in.
/// </summary>
public sealed class PlayerCards : Row
{
    readonly PlayerCard first = new(), second = new(), bowler = new();

    public PlayerCards() => (Gap, Cross, Children) = (Space.Small, Cross.Stretch, [first, second, bowler]);

    /// <summary>The manager wants to know more about a batsman or a bowler.</summary>
    public event Action<MatchBattingRecord>? BatsmanChosen;
    public event Action<MatchBowlingRecord>? BowlerChosen;

    public void Show(Match match)
    {
        var (striker, partner) = (match.getOnstrikeBatsmanBattingRecord(), match.getOffstrikeBatsmanBattingRecord());
        if (striker != null && second.PlayerId == striker.player_id || partner != null && first.PlayerId == partner.player_id) ShowPair(partner, striker);
        else ShowPair(striker, partner);

        var record = match.getCurrentlyBowlingPlayersMatchBowlingRecords();
        bowler.Show(match, record);
        bowler.Pressed = record == null ? null : () => BowlerChosen?.Invoke(record);

        void ShowPair(MatchBattingRecord? one, MatchBattingRecord? other)
        {
            Show(first, one);
            Show(second, other);
        }

        void Show(PlayerCard card, MatchBattingRecord? batsman)
        {
            card.Show(match, batsman);
            card.Pressed = batsman == null ? null : () => BatsmanChosen?.Invoke(batsman);
        }
    }

    /// <summary>Bat meets ball: the two who duel run into each other, and apart again.</summary>
    public void Clash()
    {
        const float There = .12f, Back = .3f, Way = 16;
        var striker = second.OnStrike ? second : first;
        Bump(striker, 1);
        Bump(bowler, -1);

        static void Bump(PlayerCard card, int direction) =>
            card.MoveTo(new SKPoint(direction * Way, 0), There, Ease.In).Then(() => card.MoveTo(new SKPoint(), Back, Ease.Back));
    }
}
