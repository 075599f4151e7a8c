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

    /// <summary>The card of the batsman on strike.</summary>
    internal PlayerCard Striker => second.OnStrike ? second : first;

    /// <summary>
    /// The two who duel run into each other, and apart again, in the light of the stronger one: blue for the batsman, red for
    /// the bowler.
    /// </summary>
    public void Clash()
    {
        const float there = .12f, back = .3f, way = 16;
        var light = Striker.Stars > bowler.Stars ? Palette.Blue : Striker.Stars < bowler.Stars ? Palette.Red : SKColors.White;
        Bump(Striker, way);
        Bump(bowler, -way);

        void Bump(PlayerCard card, float by)
        {
            card.Flash(light);
            card.MoveTo(new SKPoint(by, 0), there, Ease.In).Then(() => card.MoveTo(default, back, Ease.Back));
        }
    }
}
