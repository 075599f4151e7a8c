using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>What somebody talks about.</summary>
enum Topic { Greeting, Thanks, Praise, Match, Player, Question, Farewell, Anything, Befriended, Gift, Points, Won, Lost, Welcome }

static partial class Topics
{
    /// <summary>What a message is about, by its words. The first that fits counts.</summary>
    public static Topic Of(string text) =>
        Thanking().IsMatch(text) ? Topic.Thanks
        : Greeting().IsMatch(text) ? Topic.Greeting
        : Praising().IsMatch(text) ? Topic.Praise
        : Playing().IsMatch(text) ? Topic.Match
        : Trading().IsMatch(text) ? Topic.Player
        : Leaving().IsMatch(text) ? Topic.Farewell
        : text.Contains('?') ? Topic.Question
        : Topic.Anything;

    const RegexOptions Loosely = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    [GeneratedRegex(@"\b(thanks?|thank you|cheers|thx)\b", Loosely)] private static partial Regex Thanking();
    [GeneratedRegex(@"^\W*(hi|hello|hey|hiya|good (morning|evening|day)|greetings)\b", Loosely)] private static partial Regex Greeting();
    [GeneratedRegex(@"\b(well (played|done|bowled|batted)|congrat\w*|great (match|win|team)|nice (match|win|team))\b", Loosely)] private static partial Regex Praising();
    [GeneratedRegex(@"\b(match|play|game|friendly|challenge|pitch|league|season)\b", Loosely)] private static partial Regex Playing();
    [GeneratedRegex(@"\b(player|buy|sell|sale|auction|batsman|bowler|keeper|squad|price)\b", Loosely)] private static partial Regex Trading();
    [GeneratedRegex(@"\b(bye|goodbye|see you|good night|later)\b", Loosely)] private static partial Regex Leaving();
}

/// <summary>The words of computer managers, each temper in its own way.</summary>
static class Phrases
{
    public static string Pick(Temper temper, Topic topic, Dice dice) => dice.Pick(all[temper][topic]);

    static readonly Dictionary<Temper, Dictionary<Topic, string[]>> all = new()
    {
        [Temper.Warm] = new()
        {
            [Topic.Greeting] = ["Hello! Lovely to hear from you. How is the club?", "Hi there! The kettle is on at {club}, come in."],
            [Topic.Thanks] = ["You are very welcome!", "Any time. That's what neighbours are for."],
            [Topic.Praise] = ["That is kind. I'll tell the players, they will be pleased!", "Thank you! Yours are a joy to watch as well."],
            [Topic.Match] = ["I always have time for a match. Send me a challenge and I'll see to the tea.", "Let's play soon! Win or lose, we will have a good day."],
            [Topic.Player] = ["I get too fond of my players to sell them. Do look at the auction, though!", "Young ones, I say. Give them a season and they surprise you."],
            [Topic.Question] = ["Good question! I'd ask my captain, he knows everything.", "I'm not sure, but I'd try it and see. That's how I learnt."],
            [Topic.Farewell] = ["Take care, and good luck in the next round!", "See you at the ground!"],
            [Topic.Anything] = ["I know just what you mean.", "Ha! We should talk more often."],
            [Topic.Befriended] = ["I'm glad that we are friends now. If {club} can ever help you, just ask!", "How nice of you! My door at {club} is always open."],
            [Topic.Gift] = ["Oh, you shouldn't have! Thank you so much.", "What a lovely surprise. The whole club says thank you!"],
            [Topic.Points] = ["Thank you! I could not have done it without you.", "You are a true friend. I'll remember it."],
            [Topic.Won] = ["What a day! {result}. I'm so proud of them all.", "{opponent} gave us a wonderful match. We were a little luckier."],
            [Topic.Lost] = ["Well played, {opponent}! You deserved it.", "We lost, but the young ones learnt a lot today."],
            [Topic.Welcome] = ["Welcome, {name}! We are a friendly lot here.", "Hello {name}! Ask me anything, I have been new too."],
        },
        [Temper.Dry] = new()
        {
            [Topic.Greeting] = ["Evening. Or morning. I've been looking at scorecards.", "Hello. You have my attention, which is more than my openers have."],
            [Topic.Thanks] = ["Don't mention it. No, really.", "I'll add it to the bill."],
            [Topic.Praise] = ["Careful, they will ask for higher wages.", "I had very little to do with it, which helped."],
            [Topic.Match] = ["I'll play anybody. My players are less sure.", "Name the pitch. I'll find somebody to blame it on."],
            [Topic.Player] = ["I'd sell you my keeper, but he would drop the contract.", "Prices are absurd. I bid anyway."],
            [Topic.Question] = ["If I knew that, {club} would be top of the table.", "The manual says one thing, my bowlers another."],
            [Topic.Farewell] = ["Off you go, then.", "Goodbye. Mind the boundary rope."],
            [Topic.Anything] = ["I see. Well, I don't, but go on.", "That is one way to put it."],
            [Topic.Befriended] = ["Friends, then. I suppose that means I have to let you win once.", "I've followed you back. Don't tell my players, they are jealous."],
            [Topic.Gift] = ["A gift? What do you want? Thank you, anyway.", "Most kind. I'll spend it unwisely."],
            [Topic.Points] = ["Noted, with something close to emotion.", "So I've been promoted by charity. Thank you."],
            [Topic.Won] = ["{result}. I checked twice.", "We beat {opponent}. There will be an inquiry."],
            [Topic.Lost] = ["{opponent} won. My bowlers wish them well, as they did all match.", "{result}. The less said, the better."],
            [Topic.Welcome] = ["Another manager. {name}, I hope you like rain.", "Welcome, {name}. The coffee is bad, the cricket is better."],
        },
        [Temper.Proud] = new()
        {
            [Topic.Greeting] = ["You are speaking to the manager of {club}. What is it?", "Good day. I have a few minutes between two wins."],
            [Topic.Thanks] = ["As one would expect of {club}.", "Quite right."],
            [Topic.Praise] = ["I know. But it's good that you have noticed.", "We train for it. Others might try that."],
            [Topic.Match] = ["Challenge us if you dare. Bring a good eleven.", "My side is ready. Is yours?"],
            [Topic.Player] = ["Nobody leaves {club} unless I want him to.", "I buy the best. The rest is for others."],
            [Topic.Question] = ["Watch how {club} does it.", "That is the sort of thing one learns at the top."],
            [Topic.Farewell] = ["Until you need advice again.", "Good day."],
            [Topic.Anything] = ["I see it differently, and I'm usually right.", "Interesting. Not very, but a little."],
            [Topic.Befriended] = ["I choose my friends with care. Don't make me regret it.", "You have earned my respect. Keep it."],
            [Topic.Gift] = ["A fitting tribute. Thank you.", "You have taste. I accept."],
            [Topic.Points] = ["I would have got there alone, but I thank you.", "You will be mentioned in my speech."],
            [Topic.Won] = ["{result}. Was there ever a doubt?", "{opponent} came, saw, and went home."],
            [Topic.Lost] = ["{opponent} had the toss, the pitch and the sun. We had the better side.", "A defeat like this happens once in ten years."],
            [Topic.Welcome] = ["{name}, is it? You may watch {club} and learn.", "Welcome, {name}. The top of the table is taken."],
        },
        [Temper.Eager] = new()
        {
            [Topic.Greeting] = ["Hi!! Did you see our last match? Did you?", "Hello! I was just about to write to you!"],
            [Topic.Thanks] = ["Sure! Anything else? I have time!", "No problem at all!"],
            [Topic.Praise] = ["Really? You think so? That makes my week!", "Thank you! And just wait for next season!"],
            [Topic.Match] = ["Yes! Now? I can be ready in a minute!", "A match! Challenge me, challenge me!"],
            [Topic.Player] = ["I've bid for three players today. Three! Is that too many?", "There is a leg-spinner in the auction, you have to see him!"],
            [Topic.Question] = ["No idea, but let's find out!", "Oh, I've wondered about that too! Tell me when you know!"],
            [Topic.Farewell] = ["Already? All right! Until tomorrow!", "Bye! I'll go and train something!"],
            [Topic.Anything] = ["Yes! Exactly!", "Wow. I have to tell that to my captain!"],
            [Topic.Befriended] = ["We are friends now!! When do we play?", "You followed me! I've told everybody at {club}!"],
            [Topic.Gift] = ["For me?! You are the best!", "Glintcoins! I know just what to buy!"],
            [Topic.Points] = ["I'm a level up!! Thank you, thank you!", "We did it! Your turn next, I'll help!"],
            [Topic.Won] = ["WE WON! {result}!", "Did anybody see us against {opponent}? Did you see that last over?"],
            [Topic.Lost] = ["So close against {opponent}! Next time!", "We lost, but I have a new plan already!"],
            [Topic.Welcome] = ["Hi {name}!! Do you need an opponent?", "A new club! Welcome, {name}! When is your first match?"],
        },
    };
}
