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

    /// <summary>
    /// The two who duel run into each other, and apart again, in the light of the stronger one: blue for the batsman, red for
    /// the bowler.
    /// </summary>
    /// <returns>Where they meet, on the screen.</returns>
    public SKPoint Clash()
    {
        const float there = .12f, back = .3f, way = 16;
        var striker = second.OnStrike ? second : first;
        var light = striker.Stars > bowler.Stars ? Palette.Blue : striker.Stars < bowler.Stars ? Palette.Red : SKColors.White;
        Bump(striker, way);
        Bump(bowler, -way);
        var place = striker.OnScreen;
        return new(place.MidX, place.MidY);

        void Bump(PlayerCard card, float by)
        {
            card.Flash(light);
            card.MoveTo(new SKPoint(by, 0), there, Ease.In).Then(() => card.MoveTo(default, back, Ease.Back));
        }
    }
}
