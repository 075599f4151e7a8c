/*
 * Supplies the players' help on alliances as question-and-answer pairs, all handed to the base
 * constructor, so the class has no logic or state of its own. Limits, prices and percentages are
 * mostly interpolated from the classes that own the rules, such as ClubRules, AllianceLevels,
 * Loans and Alliances, and a changed constant therefore reaches the text by itself. The strings
 * are built when the section is constructed. The explanations around those values are plain prose
 * that nothing ties to the game's behaviour, so a change to joining, lending, leaving or the
 * series has to be carried over here by hand.
 */
namespace Vantrel.Server;

/// <summary>
/// Alliances.FoundingPrice is 30, so the founding answer reads "for 30 Glintcoins", the same
/// constant that CreateAlliance charges. Durations and counts spelled out in words, such as "seven
/// league matches", "three clubs" or "two out of three", don't follow any constant and need editing
/// when the rule changes. The "up to" percentages are read at AllianceLevels.Max, which holds only
/// while no lower level gives more; the percent sign is in the text, so those methods must return
/// whole percentages. The series answer names two prizes, for level 1 and for HigherPrizeLevel, so
/// a third step would need new wording.
/// </summary>
sealed class AllianceManual()
    : ManualSection(
        ManualTopic.Alliances,
        "Alliances",
        "alliances",
        place: 125,
        (
            "What is an alliance?",
            $"Up to {ClubRules.MaxAllianceMembers} managers who share a house. They lend each other players, chat, and grow together. Each league match that a "
                + $"member plays earns the alliance {Reputations.PointsPerMatch} points, or {Reputations.PointsPerWin} for a win."
        ),
        (
            "What do I get out of it?",
            $"From alliance level {AllianceLevels.FirstLevels.Salaries}, you get part of your players' salaries back, up to "
                + $"{AllianceLevels.SalaryRefund(AllianceLevels.Max)}%. From level {AllianceLevels.FirstLevels.Sponsors}, sponsors pay you more, too: up to "
                + $"{AllianceLevels.SponsorBonus(AllianceLevels.Max)}% of what the league pays. You get the money after every seventh league match."
        ),
        (
            "How do I join one?",
            "Visit one with a free place, which is a dark window in its house. Look at its matches to see how its squads play. If its door is open, or you've "
                + "been invited, you're in at once. Otherwise the founders decide. You can join at any level. If another person there is your friend, a "
                + "computer manager makes room for you."
        ),
        (
            "How do I found my own?",
            $"From level {Alliances.MinFounderLevel}, for {Alliances.FoundingPrice} Glintcoins. Friends without an alliance will hear of it, others will knock "
                + "at your door, and you decide who comes in. One member can help you lead."
        ),
        (
            "How does lending work?",
            "Ask the others for a player, and say what he should be good at. Most squads need a bowler. He plays for you for seven league matches. You pay his "
                + $"salary, but can't sell, fire, rename or coach him. He can have up to {Loans.MaxStarsAboveMarket} more stars than those you can buy at your "
                + $"level. You can borrow one player at a time, and lend up to {Loans.MaxLent}. While your players are away, you don't pay them. Players who are "
                + "at the academy or for sale can't be lent."
        ),
        (
            "What is the series?",
            "Your alliance's squads play those of others. A squad has three clubs, which play on a flat, a green and a crumbling pitch. The squad that wins two "
                + "of these matches goes through. Join a squad on the first day. The semi-finals are decided at the end of the second, and the final at "
                + "the end of the third. Days when nobody plays don't count. The alliance's computer managers take any places left."
        ),
        (
            "What can I win in the series?",
            $"Each match you win earns {AllianceLevels.ReputationPerWin} reputation. It also earns the alliance points, like a league match. If most "
                + "of your alliance's squads win their finals, such as two out of three, it wins the series. Every member then gets "
                + $"{Format.Money(AllianceLevels.SeriesPrize(1))}, or "
                + $"{Format.Money(AllianceLevels.SeriesPrize(AllianceLevels.HigherPrizeLevel))} from alliance level {AllianceLevels.HigherPrizeLevel}."
        ),
        (
            "Can I help another club in the series?",
            "Yes. Before the semi-finals or the final, lend it a player who is good enough for its eleven. He only plays for it in the series, and still plays "
                + $"for you in your league. You can lend {ClubRules.MaxLentPlayers} players, and each club can have one. If you play in a squad yourself, keep "
                + "your best players: your own match counts just as much."
        ),
        (
            "What happens if I leave?",
            "You lose your points, and all borrowed players go home. You can come back after seven league matches. If your club moves to another server, you "
                + "leave your alliance and your friends behind."
        )
    );
