#pragma once

// Which attendance books have a reward waiting. The red marks ask.
namespace DailyAttentionUtil {
    bool HasRedMarkable();
}
namespace NewAttentionUtil {
    bool HasRedMarkable();
}
namespace ComebackAttentionUtil {
    bool HasRedMarkable();
}
