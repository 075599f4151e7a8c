namespace Vantrel.Server;

static partial class Phrases
{
    /// <summary>The phrases of managers who expect the worst, are seldom disappointed, and enjoy that.</summary>
    static readonly Dictionary<Topic, string[]> dry = new()
    {
        [Topic.Greeting] =
        [
            "Evening. Or morning. I've been looking at scorecards.",
            "Hello. You have my attention, which is more than my openers can say.",
            "{name}. And there I was, enjoying the silence.",
            "Good day. I use the word loosely.",
            "Ah, a visitor. Wipe your spikes.",
            "Hello. We're {place}, in case you've come to ask how I slept.",
            "You again. Good. I was running out of people to disagree with.",
            "Come in. The roof only leaks at deep square leg.",
            "Hello, {name}. It's {next} next. I've ordered a hat to hide under.",
        ],
        [Topic.Luck] =
        [
            "Thank you. I used mine up at the toss.",
            "You too. One of us will be disappointed, and I've had practice.",
            "Luck? I'll take it. We've tried everything else.",
            "Same to you, {name}. Don't bring all of it.",
        ],
        [Topic.Thanks] =
        [
            "Don't mention it. No, really.",
            "I'll add it to the bill.",
            "Steady. People will think we get along.",
            "You're welcome. That's the nicest thing I'll say this week.",
            "It cost me nothing, which is what I usually give.",
            "Thank the dog. It was his idea.",
            "I accept thanks in runs.",
        ],
        [Topic.Praise] =
        [
            "Careful, they'll want a pay rise.",
            "I had very little to do with it, which helped.",
            "Praise. I'll file it. There's plenty of room under P.",
            "{star} did it. I was holding the coats.",
            "You're too kind. Somebody should look into that.",
            "I'll enjoy it until the next wicket falls.",
            "Even my bowlers are right twice a day.",
            "Thank you. I've asked the scorer to make a note. He has the time.",
        ],
        [Topic.Match] =
        [
            "I'll play anybody. My players are less sure.",
            "Name the pitch. I'll find somebody to blame it on.",
            "After {next}, gladly. We have a plan. It has a hole in it, but it's our hole.",
            "A match? Gladly. It keeps my men out of the pavilion.",
            "If you like. We're {place}, but the table has been wrong before.",
            "Send a challenge. I'll read it to the team, slowly.",
            "I like cricket. It's the playing that spoils it.",
            "Toss a coin, lose it, bat badly. I know the drill.",
            "My captain wants to bowl first. He hasn't seen us bowl.",
        ],
        [Topic.League] =
        [
            "{leader}, probably. I've been wrong before. It passes the time.",
            "We're {place}. I leave the rest to people with hope.",
            "Somebody with more points than us. That leaves a few.",
            "Whoever drops the fewest catches. So not us.",
            "Ask me when it's over. I'm very good then.",
            "The table decides. It has never once asked me.",
        ],
        [Topic.Player] =
        [
            "I'd sell you my keeper, but he'd drop the contract.",
            "Prices are absurd. I bid anyway.",
            "{star} is good. He tells me so himself.",
            "I look for three things in a bowler. So far I've found two, in different men.",
            "{young} is our future. The present is out of form.",
            "Never buy a man for his average. Mine all had good ones when I bought them.",
            "An all-rounder is a man who disappoints you twice.",
            "The auction is where my money goes to see the world.",
        ],
        [Topic.Question] =
        [
            "If I knew that, {club} would be top of the table.",
            "The manual says one thing, my bowlers another.",
            "Ask a spinner. You'll get an answer that turns both ways.",
            "Yes. Unless it's no. I'd bring an umbrella either way.",
            "I've been asked harder ones. Not answered them, mind.",
            "That depends on the pitch. Everything does. Even my doctor says so.",
            "Good question, {name}. It deserves somebody better than me.",
            "I'd toss for it. I'd lose, but then I'd know.",
        ],
        [Topic.Farewell] =
        [
            "Off you go, then.",
            "Goodbye. Mind the boundary rope.",
            "Leaving? So are my fans.",
            "Farewell. I'll be here, looking at the covers.",
            "Sleep well, {name}. One of us should.",
            "Until next time. I'll try to contain myself.",
        ],
        [Topic.Anything] =
        [
            "I see. Well, I don't, but go on.",
            "That's one way to put it.",
            "Hm. I've heard worse, mostly from slip.",
            "I'd argue, but it's nearly tea.",
            "You may be right. Stranger things happen in our batting.",
            "Noted. In pencil.",
            "I'll run it past {star}. Most things go past him.",
            "Fascinating. I say that to the umpires too.",
            "There's a thought. I'd been wondering where it had got to.",
            "My twelfth man agrees. He has a lot of time to think.",
            "Words. I know a few of them myself.",
            "Let's not tell {next} about this.",
            "If you say so, {name}. I've no third umpire to hand.",
        ],
        [Topic.Befriended] =
        [
            "Friends, then. I suppose that means I have to let you win once.",
            "I've followed you back. Don't tell my players. They get jealous.",
            "A friend. That makes several. I'll need a bigger bench.",
            "Very well, {name}. I'll only laugh at your collapses in private.",
            "We're friends now. I've read the small print. There's nothing about tea.",
        ],
        [Topic.Gift] =
        [
            "A gift? What do you want? Thank you, anyway.",
            "Most kind. I'll spend it unwisely.",
            "For me? I've looked for the price tag. Thank you, {name}.",
            "I'm touched. It will pass, but I wanted you to know.",
            "Generous. My treasurer has fainted, and he's a large man.",
        ],
        [Topic.Points] =
        [
            "Noted, with something close to emotion.",
            "So I've been promoted by charity. Thank you.",
            "A level higher. The view is the same, but thank you.",
            "You've helped me up, {name}. I'll try not to look down.",
            "Much obliged. I'd have got there by retirement.",
        ],
        [Topic.Won] =
        [
            "{result}. I checked twice.",
            "We beat {opponent}. There will be an inquiry.",
            "A win. The players are celebrating, so I've locked the roller away.",
            "{hero} was player of the match. He's already told the milkman.",
            "We won. I had a speech ready for losing, and it was better.",
            "{opponent} lost to us. I'd like to apologise to their families.",
            "{points}. I've put them somewhere safe, and shall now forget where.",
            "{result}. I'd say it was planned, but I was there.",
        ],
        [Topic.WonClosely] =
        [
            "{result}. I aged a season in an over.",
            "We won in the end. I'd have preferred the middle.",
            "It was close. I know, because {opponent} and I both stopped breathing.",
            "My captain says he had it under control. He said it from under the bench.",
            "They call it exciting. I call it carelessness with a happy ending.",
        ],
        [Topic.WonClearly] =
        [
            "We won by a distance. I didn't recognise anybody.",
            "{result}. I sent the umpires a note to ask who those men were.",
            "{opponent} were very polite about it. I'd have thrown something.",
            "An easy win. I don't trust those. They lead to hope.",
            "Everything worked. I've asked the players to write down what they had for breakfast.",
        ],
        [Topic.Lost] =
        [
            "{opponent} won. My bowlers wish them well, as they did all match.",
            "{result}. The less said, the better.",
            "{villain} was the difference. That, and the other ten.",
            "We lost. On the bright side, it was quick for most of my batsmen.",
            "I've seen the scorecard. It's very neatly written.",
            "We had a plan. {opponent} had a better one: hitting the ball.",
            "A defeat. The tea was good, I'm told. I didn't get any.",
            "My team talk was excellent. I shall give it to somebody else.",
        ],
        [Topic.LostClosely] =
        [
            "We nearly won. There are no points for nearly. I've asked.",
            "{result}. I'd rather have lost by a hundred. You sleep better.",
            "Lost it at the death. Aptly named.",
            "So close that I'd begun to enjoy it. Let that be a lesson.",
            "One more over and we'd have won. Or lost by more. It's hard to tell with us.",
        ],
        [Topic.LostClearly] =
        [
            "{result}. That isn't a margin, it's a postcode.",
            "We were well beaten. Some of us hadn't finished lacing our boots.",
            "{opponent} were kind enough to stop.",
            "I've seen fences put up more of a fight. I'm signing one.",
            "The positives: nobody stole the stumps.",
        ],
        [Topic.KnockedYouOut] =
        [
            "You're out, {name}. It's quiet out there. I know the place well.",
            "We're through and you aren't. I've asked the umpires to look into it.",
            "Sorry about the cup, {name}. You may have my place in the next one. I won't need it.",
            "I'd already packed to go home. Now I need another shirt, and that's your fault.",
            "Well played. Not well enough, but I didn't want to leave it out.",
        ],
        [Topic.KnockedOutByYou] =
        [
            "We're out. Thank you, {name}. I had other plans for the final anyway.",
            "You've knocked us out. My players took it well. They took the biscuits, too.",
            "Go on and win the thing, {name}. Then I can say it took the best.",
            "I'd cleared a space in the cabinet. The cat has it now.",
            "Out of the cup again. At least you were quick about it.",
        ],
        [Topic.Welcome] =
        [
            "Another manager. {name}, I hope you like rain.",
            "Welcome, {name}. The coffee is bad, the cricket is better.",
            "{name}, is it? Turn back while you can. No? Then welcome.",
            "Welcome, {name}. Lesson one: it's never the pitch. Lesson two: always say it's the pitch.",
            "A new face. Sit anywhere, {name}, but not under the scoreboard. It drops a digit now and then.",
        ],
        [Topic.Alliance] =
        [
            "You won. It happens. There's a free place at {alliance}, if you like company.",
            "{alliance} has an empty room. I'd rather fill it than dust it. Interested in joining?",
            "Our alliance could do with one more. The duties are few, the talk is dry.",
        ],
        [Topic.AllianceMember] =
        [
            "Welcome, {name}. The window sticks. You get used to it.",
            "Another one. Good, the washing-up was getting out of hand.",
            "{name}. Welcome. Points go in the jar by the door.",
        ],
        [Topic.AllianceLevel] =
        [
            "{level}. I've asked for a recount.",
            "A new level. I nearly smiled.",
            "So all those matches did count. Good to know.",
        ],
        [Topic.Borrowed] =
        [
            "Thank you, {name}. I'll return him washed.",
            "{borrowed} has arrived. He asked where the others are. These are the others.",
            "Much obliged. I'd do the same, if I had anybody worth lending.",
            "Seven matches of {borrowed}. That's seven more than I'd hoped for.",
            "{borrowed} makes his own tea. I may forget to send him back, {name}.",
            "Thank you, {name}. I've told mine not to get used to it.",
            "He asked the way to the nets. Nobody here was quite sure.",
        ],
        [Topic.NobodyToLend] =
        [
            "I've counted my spare players, {name}. You don't want any of them. It didn't take long.",
            "I can't spare anybody you'd want. Ask again next week.",
        ],
        [Topic.NeedsKeeper] =
        [
            "My keeper has fallen asleep on his feet. It took us an over to notice. Who'll lend me one?",
            "{player} is so tired he waves at the ball as it goes by. A keeper for seven matches, please.",
        ],
        [Topic.NeedsBowler] =
        [
            "{player} needs a rest. So does everybody watching him. Is there a bowler to spare?",
            "{player} wants a chair at the end of his run-up. I'd rather ask for a bowler.",
        ],
        [Topic.NeedsHelp] =
        [
            "{defeats} defeats in a row. I'd hate to make it a habit. Any {wanted} will do.",
            "Lost {defeats} in a row. We've tried everything but a good {wanted}.",
        ],
        [Topic.Press] =
        [
            "I read about you in the paper. It was on page nine, below the weather.",
            "Nice headline. My fish came wrapped in it.",
            "I read your story twice. It didn't get longer.",
        ],
    };
}
