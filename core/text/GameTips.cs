/*
 * Holds the tips as fixed English sentences, from which AppHelper.getGameTip lets the caller's
 * Dice pick one. Nothing here remembers which tips were shown, so the same one may come up again.
 */
namespace Vantrel.Core;

/// <summary>What the manager can read while something loads.</summary>
static class GameTips
{
    /// <summary>
    /// A new tip needs only another entry, because getGameTip hands over the whole array. The texts
    /// are returned as they stand, without placeholders, so figures in them, such as the captain's
    /// 30% or the 24 hours before training, are not tied to the game's rules and have to be edited
    /// by hand when a rule changes. Readonly protects only the reference: the array is shared by
    /// all callers, and overwriting an entry would change the tip for the rest of the run.
    /// </summary>
    public static readonly string[] All =
    [
        "Train your after every League match! Training regularly is the best way to strengthen your team",
        "The younger the player, the faster his skills improve. 17 or 18yr old trainees are ideal",
        "Train in the same skills for months to ensure good growth for your trainees",
        "Look for cheap deals in the auction everyday",
        "Add seats in your Stadium whenever you have a sell-out. Don't make your fans watch from outside the stadium!",
        "You can scout a young player every Monday. Very important source of talent",
        "Season break starts after the last League match of the season and lasts for 1 week",
        "Left-Right batting combination at the crease hampers the bowler's ability",
        "The Alliance allows you to interact and learn the game while playing alongside the older players",
        "Join an Alliance to play more matches every week",
        "Read the Forum regularly to learn strategies of successful managers",
        "Achievements help you get MRP and monetary benefits, complete them along the way",
        "The ticket sales at your stadium are dependent on your fan club size and winning streak.",
        "The more you win, the more fans you gain! They also leave your if your Team doesn't perform",
        "Player start losing skills slowing once they crosses the age of 30.",
        "Fitness is particularly important for the performance of a Seam bowler.",
        "Seamers bowl better in the initial overs of the game because of the new ball boost.",
        "The captain gains 30% more experience per match than his teammates. Choose wisely!",
        "Make sure your activate Elite Academy Special Abilities for all your players!",
        "Experience increases the Star Rating of all players",
        "You can start training 24hrs after every League match in Div 1 to 7",
        "Don't forget to play a free friendly match every Tuesday!",
        "Play F5 matches everyday for more revenue",
        "Bad Fitness decreases the Star Rating of all players",
        "Try to field a Starting 11 of players who have atleast Decent Form",
        "Time your Power-play to target the opponent's weaker bowlers.",
        "Personal coach cards are used to increase the star rating of your players",
        "Earn personal coach cards by winning league matches",
        "Personal Coach costs less cash to upgrade your older players",
        "Personal Coach sessions are a great way to build all-rounders",
        "Each skill of a player has a different Personal Coach session limit",
    ];
}
