#pragma once

// For those who are told of a touch and must know more of it than UICamera::CurrentTouch tells.
namespace fingers {
    bool IsDown(int id);
    void DropClick();    // the present touch will be no click
}
