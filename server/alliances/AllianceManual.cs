namespace Vantrel.Server;

sealed class AllianceManual() : ManualSection(ManualTopic.Alliances, "Alliances", "alliances", place: 125,
    ("What is an alliance?",
     $"Up to {ClubRules.MaxAllianceMembers} managers who share a house: they lend each other players, talk, and grow together. Every league match of a member "
         + $"brings the alliance {Reputations.PointsPerMatch} points, a win {Reputations.PointsPerWin}."),
    ("What do I get out of it?",
     $"Part of your weekly salaries back from level {AllianceLevels.FirstLevels.Salaries} on, up to {AllianceLevels.SalaryRefund(AllianceLevels.Max)}%, and "
         + $"more from sponsors from level {AllianceLevels.FirstLevels.Sponsors} on, up to {AllianceLevels.SponsorBonus(AllianceLevels.Max)}% of what the "
         + "league pays you. The money comes after every seven league matches."),
    ("How do I join one?",
     "Visit one that has a free place: a dark window in its house. Its matches tell how its squads play. Through an open door, or where you were invited, "
         + "you are in at once; elsewhere the founders decide. You can join at any level. Where a friend of yours plays, a computer manager makes room "
         + "for you."),
    ("How do I found my own?",
     $"From level {Alliances.MinFounderLevel} on, for {Alliances.FoundingPrice} Glintcoins. Friends who are on their own hear of it, others will knock "
         + "at your door, and you decide who comes in. One member can help you to lead."),
    ("How does lending work?",
     "Ask the others for a player, and say what he should be good at: most squads gain most by a bowler. He plays for you for seven league matches. You pay "
         + "his salary, and can't sell, fire, rename or coach him. "
         + $"He can have up to {Loans.MaxStarsAboveMarket} stars more than your level. You borrow one player at a time, and lend up to "
         + $"{Loans.MaxLent}. Somebody who doesn't play for you anyway costs you nothing while he is away. Nobody goes who is at the academy or on sale."),
    ("What is the series?",
     $"Squads of your alliance against those of others. In a squad three clubs play, one each on a flat, a green and a crumbling pitch, "
     + "and whoever wins two of three matches goes on. "
     + "Take a place on the first day. The semi-finals are decided when the next day begins on which somebody plays, and the final one such day later. "
     + "Members who are computer managers take the places that are left."),
    ("What can I win in the series?",
     $"A match that you win brings {AllianceLevels.ReputationPerWin} reputation, and points for the alliance as in the league. "
     + $"When a squad wins its final, every member gets {Format.Money(AllianceLevels.SeriesPrize(1))}, from level "
     + $"{AllianceLevels.HigherPrizeLevel} on {Format.Money(AllianceLevels.SeriesPrize(AllianceLevels.HigherPrizeLevel))}."),
    ("Can I help another club in the series?",
     "Lend it a player who is good enough for its eleven, before the semi-finals or the final. "
     + $"He plays for it in the series only, and still for you in your league. You can lend {ClubRules.MaxLentPlayers}, and every club gets one. "
     + "If you play in a squad yourself, keep your best: your own match counts as much."),
    ("What happens when I leave?",
     "Your points are lost, and all borrowed players go home. You can come back after seven league matches. When your club moves to another server, you "
         + "leave your alliance behind, as you do your friends."));
